/*
 * Builds a complete HTML page as one string, with a block for each file and, if there is an
 * address for it, a link back into the app. The page carries its style within itself and has no
 * script, so nothing but the pictures and files is fetched.
 */
import { escaped } from '../core/markup';

interface Offered {
  name: string;
  address: string;
  isPicture: boolean;
}

/**
 * Names and addresses pass through `escaped`, as a quote or angle bracket in a file name would
 * otherwise break the markup.
 */
const offer = ({ name, address, isPicture }: Offered) => `<section>
${isPicture ? `<img alt="" src="${escaped(address)}">` : ''}
<p>${escaped(name)}</p>
<a download href="${escaped(address)}">Downloaden</a>
</section>`;

/** `back` leads into the app; "" leaves that link out. */
export const downloadPage = (files: Offered[], back: string): string => `<!doctype html>
<html lang="nl">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Downloaden uit Velaro</title>
<style>${style}</style>
<h1>Downloaden</h1>
${files.map(offer).join('')}
${back && `<a class="back" href="${escaped(back)}">Terug naar Velaro</a>`}
</html>`;

/**
 * Defined below its use, which works because `downloadPage` reads it only when called, after the
 * module has loaded.
 */
const style = `
:root { color-scheme: light dark; --bg: #f6f3f5; --surface: #fff; --brand: #5a2350; --fill: #5a2350; --soft: #f3e6f0; }
@media (prefers-color-scheme: dark) {
  :root { --bg: #171216; --surface: #221b21; --brand: #edb9e1; --fill: #8c4480; --soft: #41283c; }
}
body { max-width: 480px; margin: 0 auto; padding: 12px; background: var(--bg); font: 1rem/1.5 system-ui, sans-serif; }
h1 { margin: 12px 4px; font-size: 1.625rem; }
section { margin-bottom: 10px; padding: 12px; border-radius: 16px; background: var(--surface); }
img { display: block; width: 100%; margin-bottom: 12px; border-radius: 8px; }
p { margin: 0 4px 12px; overflow-wrap: anywhere; }
a { display: block; padding: 14px; border-radius: 14px; background: var(--fill); color: #fff; font-weight: 600; text-align: center; text-decoration: none; }
.back { background: var(--soft); color: var(--brand); }
`;
