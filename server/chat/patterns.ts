// Replaces by a pattern of the caller's. Some patterns take years, so the work is broken off after a moment, and is
// done beside the server's own.
import { Worker } from 'node:worker_threads';
import { Regex_Replace } from '#app/chat/Chatting_MCW/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { inTurn } from '../core/turns';

const longest = { text: 10_000, pattern: 500, result: 50_000 };

serve(Regex_Replace, signedIn, async (inputs, { userId }) => {
  const { Text, Pattern, Replace, IgnoreCase, MultiLine, SingleLine } = inputs;
  if (Text.length > longest.text || Math.max(Pattern.length, Replace.length) > longest.pattern)
    throw tooLong();
  const flags = `g${IgnoreCase ? 'i' : ''}${MultiLine ? 'm' : ''}${SingleLine ? 's' : ''}`;
  const Result = await inTurn(`pattern of ${userId}`, () => replaced({ Text, Pattern, Replace, flags }));
  if (Result.length > longest.result) throw tooLong();
  return { Result };
});

const tooLong = () => new Refusal('Deze tekst is te lang.', 'too-large');

/** The caller's texts are values of the fixed script, never a part of it. A result of gigabytes stays there. */
const script = `
  const { parentPort, workerData } = require('node:worker_threads');
  const { runInNewContext } = require('node:vm');
  const replace = 'Text.replace(new RegExp(Pattern, flags), Replace)';
  const result = runInNewContext(replace, workerData, { timeout: 100 });
  parentPort.postMessage(result.slice(0, ${longest.result + 1}));`;

const replaced = (workerData: Record<string, string>) =>
  new Promise<string>((resolve, reject) => {
    const refuse = () => reject(new Refusal('Dit zoekpatroon is ongeldig of te ingewikkeld.'));
    const resourceLimits = { maxOldGenerationSizeMb: 64 };
    new Worker(script, { eval: true, execArgv: [], env: {}, workerData, resourceLimits })
      .on('message', resolve)
      .on('error', refuse);
  });
