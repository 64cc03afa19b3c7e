// Follows the phone's setting for light and dark, shows icons once their typeface is there, and gives Vant its
// language. Import it once.
import { Locale } from 'vant/es/locale';
import { platform } from '../platform/phone/platform';
import { colourStatusBar } from '../platform/phone/statusBar';
import { vantTexts } from './vantTexts';

const page = document.documentElement;
const dark = matchMedia('(prefers-color-scheme: dark)');
function follow() {
  page.classList.toggle('dark', dark.matches);
  void colourStatusBar();
}
dark.addEventListener('change', follow);
follow();
document.body.classList.add(platform());

/** Comes after the page's own files: it is larger than all of them. */
function loadIcons() {
  document.fonts.load('24px "Material Icons Round"').then(
    () => page.classList.add('icons-ready'),
    () => {}, // icons stay blank: every one has a text or a label beside it
  );
}
if (document.readyState === 'complete') loadIcons();
else addEventListener('load', loadIcons, { once: true });

Locale.use('nl-NL', vantTexts);
