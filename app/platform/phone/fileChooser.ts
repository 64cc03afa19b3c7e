// Lets the user choose files that the phone holds, through the web view's own file control.
import { type Answer, answer, cancelled } from './answer';
import { holdFile, type PhoneFile } from './files';

interface ChooseOptions {
  /** MIME types or extensions, separated by commas; everything when left out. */
  accept?: string;
  multiple?: boolean;
  /** Opens the camera or the recorder where the phone has one. */
  capture?: boolean;
}

let giveUp = () => {};

export const chooseFiles = ({ accept = '', multiple = false, capture = false }: ChooseOptions = {}) =>
  answer(
    () =>
      new Promise<PhoneFile[]>((resolve, reject) => {
        giveUp(); // older web views do not tell of a cancel: the next choice ends the one before
        giveUp = () => reject(cancelled());
        const input = document.createElement('input');
        Object.assign(input, { type: 'file', accept, multiple, hidden: true });
        if (capture) input.setAttribute('capture', 'environment');
        const done = () => {
          input.remove();
          const files = [...(input.files ?? [])];
          if (files.length) resolve(files.map((file) => holdFile(file, file.name)));
          else giveUp();
        };
        input.addEventListener('change', done);
        input.addEventListener('cancel', done);
        document.body.append(input); // some web views only open a control that is in the page
        input.click();
      }),
  );

/** One file; the same as above for callers that need no list. */
export async function chooseFile(options: Omit<ChooseOptions, 'multiple'> = {}): Promise<Answer<PhoneFile>> {
  const chosen = await chooseFiles(options);
  return chosen.code === '0' ? { ...chosen, value: chosen.value[0] } : chosen;
}
