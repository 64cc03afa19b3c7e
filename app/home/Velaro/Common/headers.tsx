// What stands at the top of the home module's screens.
import { defineComponent } from 'vue';
import { BrandMark } from '#app/art/marks';
import { WB_EnvironmentSticker } from '#app/libraries/DOvuri_Pat/WB_EnvironmentSticker';
import { text } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';

/** A control left, the title, a control right, and under them what belongs to the header. */
export const HeaderFullLayout = defineComponent({
  name: 'HeaderFullLayout',
  slots: places<'headerLeft' | 'title' | 'headerRight' | 'headerContent'>(),
  setup:
    (_, { slots }) =>
    () => (
      <>
        <header class="header">
          {slots.headerLeft?.()}
          <h1 class={slots.headerLeft ? 'header-title' : undefined}>{slots.title?.()}</h1>
          {slots.headerRight?.()}
          <WB_EnvironmentSticker />
        </header>
        {slots.headerContent?.()}
      </>
    ),
});

/** The header of a tab: its title large. */
export const HeaderTitleLayout = defineComponent({
  name: 'HeaderTitleLayout',
  props: inputs({ ExtendedClass: text }),
  slots: places<'title' | 'right'>(),
  setup:
    (props, { slots }) =>
    () => (
      <header class={['header', props.ExtendedClass]}>
        <h1>{slots.title?.()}</h1>
        {slots.right?.()}
        <WB_EnvironmentSticker />
      </header>
    ),
});

/** The mark and the name, on the plum of the entry screens. */
export const Header_VSM = defineComponent({
  name: 'Header_VSM',
  setup: () => () => (
    <header class="entry-header">
      <WB_EnvironmentSticker />
      <BrandMark size={26} />
      <span>Velaro</span>
    </header>
  ),
});
