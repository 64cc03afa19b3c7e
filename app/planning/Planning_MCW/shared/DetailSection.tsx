/*
 * Puts a host's content under an optional title, with an edit link beside that title when there is
 * a listener. An empty title turns `HasTitle` off.
 */
import { defineComponent } from 'vue';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { WB_Section_TitleLayout } from '#app/libraries/DOvuri_Pat/WB_Section_TitleLayout';
import { event } from '#app/platform/blocks/blocks';
import { WB_EditSection } from './WB_EditSection';

/** A section of a request's detail or check; while its host listens to `Edit`, the title offers that. */
export const DetailSection = defineComponent({
  name: 'DetailSection',
  props: { title: { type: String, default: '' }, Edit: event() },
  setup:
    (props, { slots }) =>
    () => (
      <WB_Section HasTitle={!!props.title}>
        {{
          title: () => (
            <WB_Section_TitleLayout>
              {{
                left: () => props.title,
                // The host's listener is handed straight on, so a click reaches it without an
                // event of this component in between.
                right: () => props.Edit && <WB_EditSection Subject={props.title} OnNotify={props.Edit} />,
              }}
            </WB_Section_TitleLayout>
          ),
          content: () => slots.default?.(),
        }}
      </WB_Section>
    ),
});
