/*
 * Checks wrongImports against made-up source trees, each a map from file path to source text. One
 * tree that keeps the rules is shared; the other tests spread it and replace or add files, so a
 * complaint comes from the changed sources. Each result is compared as a whole list, so one
 * complaint too many fails just as a missing one does.
 */
import { expect, test } from 'vitest';
import { wrongImports } from './layers.mjs';

const tree = {
  'app/platform/records.ts': '',
  'app/platform/App.tsx': '',
  'app/libraries/DOvuri_Lib/text.ts': "import { record } from '#app/platform/records';",
  'app/chat/Chatting_MCS/tables.ts': "import '#app/libraries/DOvuri_Lib/text';",
  'app/feed/Feed_MCS/tables.ts': '',
  'app/feed/Feed_MCW/WB_Post.tsx': "import {\n  A,\n  type B,\n} from '../Feed_MCS/tables';",
  'app/home/Velaro/screens.ts': "export const load = () => import('#app/feed/Feed_MCW/WB_Post');",
  'app/main.ts': "import './home/Velaro/screens';",
  'server/chat/answers.ts': "import { x } from '#app/chat/Chatting_MCS/tables';",
  'server/users/people.ts': '',
  'server/features.ts': "import './chat/answers';",
};

test('a tree in order has nothing to tell', () => expect(wrongImports(tree)).toEqual([]));

test.each([
  ['app/platform/records.ts', "import { x } from '#app/libraries/DOvuri_Lib/text';"],
  ['app/users/MSAL_Login_Lib/login.ts', "import type { X } from '#app/chat/Chatting_MCS/tables';"],
  ['app/feed/Feed_MCS/tables.ts', "export * from '../Feed_MCW/WB_Post';"],
  ['app/feed/Feed_MCW/WB_Post.tsx', "const home = await import('#app/home/Velaro/screens');"],
  ['app/chat/Chatting_MCS/tables.ts', "import { serve } from '#server/chat/answers';"],
  ['server/users/people.ts', "import { x } from '../chat/answers';"],
  ['server/chat/answers.ts', "import '../features';"],
])('%s may not hold %s', (path, source) => {
  // The computed key comes after the spread, so it replaces that file's whole source, its usual
  // imports included; login.ts is not in the tree and is added.
  expect(wrongImports({ ...tree, [path]: source })).toEqual([expect.stringContaining(`${path} imports '`)]);
});

test('modules of one layer do not need each other', () => {
  const wrong = wrongImports({
    ...tree,
    'app/chat/Chatting_MCS/tables.ts': "import '#app/feed/Feed_MCS/tables';",
    'app/feed/Feed_MCS/tables.ts': "import '#app/chat/Chatting_MCS/tables';",
  });
  // The circle is expected as one entry, not one for each direction.
  expect(wrong).toEqual([expect.stringContaining('need each other')]);
});

test('the server reaches nothing that draws', () => {
  const wrong = wrongImports({ ...tree, 'app/chat/Chatting_MCS/tables.ts': "import '#app/platform/App';" });
  // server/features.ts reaches App.tsx too, through answers.ts, yet a single entry is expected.
  expect(wrong).toEqual([
    expect.stringContaining(
      'server/chat/answers.ts → app/chat/Chatting_MCS/tables.ts → app/platform/App.tsx',
    ),
  ]);
});
