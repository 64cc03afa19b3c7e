// Shows a file in the viewer that the phone has for its type. A browser downloads it: nothing that a colleague
// sent may open as a page of the app.
import { type Answer, answer, valueOf } from './answer';
import { type PhoneFile, readFile } from './files';
import { isNative } from './platform';

export const viewFile = (uri: string): Promise<Answer> =>
  answer(async () => {
    if (isNative()) {
      const { FileViewer } = await import('@capacitor/file-viewer');
      return FileViewer.openDocumentFromLocalPath({ path: uri });
    }
    download(valueOf(await readFile(uri)));
  });

export function download({ content, name }: Pick<PhoneFile, 'content' | 'name'>): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([content], { type: 'application/octet-stream' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
