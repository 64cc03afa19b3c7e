// The stand-in's sign-in page: a list of people, each one tap.
import { toBase64 } from '#app/platform';
import { escaped } from '../core/markup';
import type { Choice } from './people';

/**
 * Only parts that begin with a capital count, and at most two of them: "Jan van der Berg" gives
 * "JB", "Anna Maria Bakker" gives "AM". A name without capitals gives no letters.
 */
const initials = (name: string) =>
  name
    .split(' ')
    .filter((part) => /^\p{Lu}/u.test(part))
    .map((part) => part[0])
    .join('')
    .slice(0, 2);

/**
 * The photo is written into the page itself, because the page's content policy allows images from
 * data addresses only. Screen readers skip both the photo and the initials, as the full name
 * stands beside them.
 */
const picture = ({ name, photo }: Choice) =>
  photo
    ? `<img alt="" src="data:${escaped(photo.MimeType)};base64,${toBase64(photo.Content)}">`
    : `<i aria-hidden="true">${escaped(initials(name))}</i>`;

/** `address` is the page's own: a choice opens it again with the chosen person. */
export function signInPage(people: Choice[], address: string): string {
  // The page's address already has a query, hence the "&". Encoding for the address comes first
  // and escaping for the attribute last, since the result goes into an `href`.
  const choose = (person: string) => escaped(`${address}&${new URLSearchParams({ person })}`);
  // Names and lines come from data, so each is escaped before it goes into the markup.
  const rows = people.map(
    (one) =>
      `<li><a href="${choose(one.id)}">${picture(one)}<span><b>${escaped(one.name)}</b><small>${escaped(one.line)}</small></span></a></li>`,
  );
  // Choosing works with plain links, so the page needs no script. Cancelling is a link too: it
  // chooses "nobody", which the authorize address answers with an error. `style` and `mark` are
  // declared further down, which works because this runs only after the module has loaded.
  return `<!doctype html>
<html lang="nl">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Inloggen bij Velaro</title>
<style>${style}</style>
<header>${mark}<h1>Wie ben je?</h1><p>Dit is een oefenomgeving: tik op een naam om in te loggen.</p></header>
<main><ul>${rows.join('')}</ul><a class="cancel" href="${choose('nobody')}">Annuleren</a></main>
</html>`;
}

/**
 * Drawn in the page as markup, so it needs no image request that the content policy would have to
 * allow.
 */
const mark =
  '<svg width="44" height="44" viewBox="0 0 26 26" aria-hidden="true"><path fill="#fff" d="M13 23.5C5.5 21.5 1.8 14.2 2.6 4.2 9.8 6.4 13.4 13 13 23.5Z"/><path fill="#BBD63C" d="M13 23.5C12.7 14.6 16.4 8.6 23.8 6.6 24.2 15.2 20.6 21.4 13 23.5Z"/></svg>';

/**
 * The typeface comes from the directory's own route, and the content policy must allow inline
 * styles for this text to count. The dark scheme changes only the variables: the purple behind the
 * header is fixed, so its white text stays readable in both.
 */
const style = `
@font-face { font-family: Figtree; src: url(/directory/figtree.woff2); font-weight: 300 900; }
:root { color-scheme: light dark; --surface: #fff; --line: #e6dfe5; --text: #241a22; --text2: #63575f; --brand: #5a2350; --soft: #f3e6f0; }
@media (prefers-color-scheme: dark) {
  :root { --surface: #221b21; --line: #3b3139; --text: #f5eef3; --text2: #bfb2bb; --brand: #edb9e1; --soft: #41283c; }
}
* { box-sizing: border-box; margin: 0; }
body { display: flex; flex-direction: column; min-height: 100vh; background: #5a2350; color: var(--text); font: 1rem/1.375 Figtree, system-ui, sans-serif; }
header { width: 100%; max-width: 480px; margin: 0 auto; padding: 24px 20px 20px; color: #fff; }
h1 { margin: 12px 0 2px; font-size: 1.625rem; line-height: 2rem; }
main { flex: 1; width: 100%; max-width: 480px; margin: 0 auto; padding: 12px 0 20px; border-radius: 28px 28px 0 0; background: var(--surface); }
ul { padding: 0; list-style: none; }
a { color: inherit; text-decoration: none; }
li a { display: flex; align-items: center; gap: 12px; min-height: 64px; padding-left: 20px; }
li a:hover, li a:active { background: var(--soft); }
a:focus-visible { outline: 3px solid #1d5c66; outline-offset: -3px; }
img, i { flex: none; width: 44px; height: 44px; border-radius: 50%; object-fit: cover; }
i { display: grid; place-items: center; background: var(--soft); color: var(--brand); font-style: normal; font-weight: 600; }
span { flex: 1; align-self: stretch; padding: 10px 20px 10px 0; }
li + li span { border-top: 1px solid var(--line); }
b { display: block; font-weight: 600; }
small { color: var(--text2); font-size: .875rem; }
.cancel { display: block; margin: 12px 20px 0; padding: 13px; border-radius: 14px; background: var(--soft); color: var(--brand); font-weight: 600; text-align: center; }
`;
