// Follows the phone's setting for light and dark, and shows icons once their typeface is there. Import it once.
import { platform } from '../platform/phone/platform';

const page = document.documentElement;
const dark = matchMedia('(prefers-color-scheme: dark)');
const follow = () => page.classList.toggle('dark', dark.matches);
dark.addEventListener('change', follow);
follow();
document.body.classList.add(platform());

document.fonts.load('24px "Material Icons Round"').then(
  () => page.classList.add('icons-ready'),
  () => {}, // icons stay blank: every one has a text or a label beside it
);
