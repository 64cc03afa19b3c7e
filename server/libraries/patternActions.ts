import {
  GetMaxImages,
  GetWhiteListStoreFromSiteProperties,
  ServerDataSync,
  String_Split,
} from '#app/libraries/DOvuri_Pat/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';

/** Pictures that are sent together. */
serve(GetMaxImages, signedIn, () => ({ MaxImages: 10 }));

/** No store is singled out. */
serve(GetWhiteListStoreFromSiteProperties, signedIn, () => ({ WhiteListStore: '' }));

/** Every piece is a record of its own in the answer. */
const longestText = 10_000;

/** Each character of `Delimiters` separates; an empty text has no pieces. */
serve(String_Split, signedIn, ({ Text, Delimiters }) => {
  if (Text.length > longestText) throw new Refusal('Deze tekst is te lang.', 'too-large');
  const separating = new Set(Delimiters);
  const pieces = Text ? [''] : [];
  for (const character of Text) {
    if (separating.has(character)) pieces.push('');
    else pieces[pieces.length - 1] += character;
  }
  return { List: pieces.map((Value) => ({ Text: { Value } })) };
});

/** Data come with each module's own syncs: nothing is left to do for a unit. */
serve(ServerDataSync, signedIn, () => ({}));
