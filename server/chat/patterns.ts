// Replaces by a pattern of the caller's. Some patterns take years, so the work is broken off after a moment.
import { runInNewContext } from 'node:vm';
import { Regex_Replace } from '#app/chat/Chatting_MCW/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';

const longest = { text: 10_000, pattern: 500, result: 50_000 };
const milliseconds = 100;

serve(Regex_Replace, signedIn, ({ Text, Pattern, Replace, IgnoreCase, MultiLine, SingleLine }) => {
  if (Text.length > longest.text || Math.max(Pattern.length, Replace.length) > longest.pattern)
    throw tooLong();
  const flags = `g${IgnoreCase ? 'i' : ''}${MultiLine ? 'm' : ''}${SingleLine ? 's' : ''}`;
  const Result = replaced({ Text, Pattern, Replace, flags });
  if (Result.length > longest.result) throw tooLong();
  return { Result };
});

const tooLong = () => new Refusal('Deze tekst is te lang.', 'too-large');

/** The caller's texts are values of the fixed script, never a part of it. */
function replaced(values: Record<string, string>): string {
  try {
    return runInNewContext('Text.replace(new RegExp(Pattern, flags), Replace)', values, {
      timeout: milliseconds,
    });
  } catch {
    throw new Refusal('Dit zoekpatroon is ongeldig of te ingewikkeld.');
  }
}
