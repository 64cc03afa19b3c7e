// How the build cuts what a start needs. Every file costs a start some milliseconds, also from the phone's own
// storage, so these are few: the store's opener, the app with the frame of its tabs, and the tab that it opens on.
import type { Plugin, Rolldown } from 'vite';

const opener = 'app/platform/store/thread.ts';
const always = ['app/main.ts', 'app/home/Velaro/Common/Splash_Custom.tsx'];
const news = 'app/home/Velaro/FeedFlow/FeedList.tsx';
const chat = 'app/home/Velaro/ConversationFlow/ConversationList.tsx';

export function startFiles(here: (path: string) => string): Plugin {
  const fileOf = new Map<string, string>();

  return {
    name: 'start-files',
    apply: 'build',
    buildEnd() {
      const importedBy = (...paths: string[]) => {
        const found = new Set(paths.map(here));
        for (const id of found) for (const next of this.getModuleInfo(id)?.importedIds ?? []) found.add(next);
        return found;
      };
      const [ofNews, ofChat] = [importedBy(news), importedBy(chat)];
      for (const id of ofNews) fileOf.set(id, ofChat.has(id) ? 'app' : 'news');
      for (const id of ofChat) if (!ofNews.has(id)) fileOf.set(id, 'chat');
      for (const id of importedBy(...always)) fileOf.set(id, 'app');
      for (const id of importedBy(opener)) fileOf.set(id, 'store');
    },
    outputOptions: (options): Rolldown.OutputOptions => ({
      ...options,
      codeSplitting: {
        includeDependenciesRecursively: false,
        groups: [{ debugName: 'start', name: (id) => fileOf.get(id) }],
      },
    }),
    // the opener waits neither for the other files nor for the page's style
    transformIndexHtml: {
      order: 'post',
      handler(html, { path, bundle = {} }) {
        // the sign-in comes back to a page that shows nothing, and may load nothing but its script
        if (path !== '/index.html') return html.replace(/<link rel="stylesheet"[^>]*>/, '');
        const file = Object.values(bundle).find((made) => made.type === 'chunk' && made.name === 'store');
        if (!file) return;
        const attrs = { type: 'module', async: true, src: `/${file.fileName}` };
        return [{ tag: 'script', attrs, injectTo: 'head-prepend' }];
      },
    },
  };
}
