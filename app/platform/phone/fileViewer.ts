// Shows a file in the viewer that the phone has for its type. A browser downloads it: nothing that a colleague
// sent may open as a page of the app.

import { type Answer, answer, valueOf } from './answer';
import { type PhoneFile, readFile, writeFile } from './files';
import { isNative } from './platform';
import { FileViewer } from './plugins';

export const viewFile = (uri: string): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) return download(valueOf(await readFile(uri)));
    await FileViewer.openDocumentFromLocalPath({ path: await onDisk(uri) });
  });

/** What the user picked through the page has no place that another app can read. */
async function onDisk(uri: string): Promise<string> {
  if (uri.startsWith('file:')) return uri;
  const { name, content } = valueOf(await readFile(uri));
  return valueOf(await writeFile(name, content));
}

export function download({ content, name }: Pick<PhoneFile, 'content' | 'name'>): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([content], { type: 'application/octet-stream' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
