/*
 * Draws one page with the components of `sections/` under two switches, for theme and text size.
 * Both switches write to the root element of the document, so they reach beyond this page, and
 * each keeps a ref beside it because Vue doesn't see changes to the element itself.
 */
import { defineComponent, type FunctionalComponent, onBeforeUnmount, ref } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_EnvironmentSticker } from '#app/libraries/DOvuri_Pat/WB_EnvironmentSticker';
import { Segments } from '#app/look/Segments';
import './gallery.css';

/** Every file of `sections/` exports one component; the names of the files give the order. */
const files = import.meta.glob<Record<string, FunctionalComponent>>('./sections/*.tsx', { eager: true });
/**
 * The paths are sorted as text, so the two digits in front matter: `9-x.tsx` would land after
 * `86-media.tsx`. Each export of a file is drawn as a section, so a helper exported from there
 * would show up too.
 */
const sections = Object.keys(files)
  .sort()
  .flatMap((path) => Object.values(files[path]));

const page = document.documentElement;
const themes = [
  { Id: 0, Label: 'Licht' },
  { Id: 1, Label: 'Donker' },
];
/** From the phone's usual text size to its largest. */
const sizes = [100, 130, 200].map((Id) => ({ Id, Label: `${Id} %` }));

export const Gallery = defineComponent({
  name: 'Gallery',
  setup() {
    const isDark = ref(page.classList.contains('dark'));
    const textSize = ref(100);
    const chooseTheme = (id: number) => {
      // `toggle` with a second argument sets instead of flips and returns whether the class is now
      // present: 1 gives true, 0 gives false.
      isDark.value = page.classList.toggle('dark', id === 1);
    };
    const chooseSize = (percent: number) => {
      textSize.value = percent;
      page.style.fontSize = `${percent}%`;
    };
    onBeforeUnmount(() => {
      // Clearing the inline size hands the text size back to the stylesheet. The theme class
      // stays, which is why `isDark` starts from the class.
      page.style.fontSize = '';
    });
    return () => (
      <div class="overlay">
        <header class="header">
          <WB_EnvironmentSticker />
          <MenuIcon />
          <h1 class="header-title">Bouwstenen</h1>
        </header>
        <main class="content">
          <div class="gallery-tools">
            <Segments options={themes} chosen={Number(isDark.value)} onChoose={chooseTheme} />
            <Segments options={sizes} chosen={textSize.value} onChoose={chooseSize} />
          </div>
          {sections.map((Section, i) => (
            <Section key={i} />
          ))}
        </main>
      </div>
    );
  },
});
