// Links that lead back into the app: "<package name>://Velaro/<screen>?<parameters>".
import { ending } from './answer';
import { isNative } from './platform';
import { App } from './plugins';

/** The screen's address in a link; "" for any other link, such as the sign-in's. */
export function screenIn(link: string): string {
  const [, screen] = /^[\w.]+:\/\/velaro(\/[^#]+)/i.exec(link) ?? [];
  return screen ? `/Velaro${screen}` : '';
}

/** Also tells of the link that started the app: the container keeps it for the first listener. */
export function onAppLink(open: (screen: string) => unknown): () => void {
  if (!isNative()) return () => {};
  return ending(
    App.addListener('appUrlOpen', ({ url }) => {
      const screen = screenIn(url);
      if (screen) open(screen);
    }),
  );
}
