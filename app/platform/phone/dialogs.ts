// Dialogs that hold the app until the user answers: the phone's own, in the browser or without it the app's look.

import { closeOnBack, isNative } from './platform';
import { Dialog } from './plugins';

/** There is one: the next takes its place. */
let closeShown = () => {};

async function inPage(options: import('vant').DialogOptions): Promise<string> {
  const [{ showDialog, closeDialog }] = await Promise.all([
    import('vant/es/dialog'),
    import('vant/es/dialog/style'),
  ]);
  closeShown();
  return new Promise((resolve) => {
    const end = (pressed: string) => {
      leaveBackKey();
      resolve(pressed);
    };
    closeShown = () => {
      closeDialog();
      end('');
    };
    const leaveBackKey = closeOnBack(closeShown);
    showDialog({ messageAlign: 'left', closeOnPopstate: false, ...options }).then(() => end('confirm'), end);
  });
}

export async function showAlert(message: string, { title = '', button = 'OK' } = {}): Promise<void> {
  const own = () => inPage({ title, message, confirmButtonText: button });
  await (isNative() ? Dialog.alert({ title, message, buttonTitle: button }).catch(own) : own());
}

/** Answers the number of the pressed button, 1 or 2; 0 when the dialog went without one. */
export async function showConfirm(
  message: string,
  { title = '', buttons = ['OK', 'Annuleren'] as [string, string] } = {},
): Promise<number> {
  const [first, second] = buttons;
  if (isNative()) {
    const asked = { title, message, okButtonTitle: first, cancelButtonTitle: second };
    const answered = await Dialog.confirm(asked).catch(() => undefined);
    if (answered) return answered.value ? 1 : 2;
  }
  const pressed = await inPage({
    title,
    message,
    showCancelButton: true,
    confirmButtonText: first,
    cancelButtonText: second,
  });
  return ['confirm', 'cancel'].indexOf(pressed) + 1;
}
