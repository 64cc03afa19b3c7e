// Dialogs that hold the app until the user answers: the phone's own, in the browser the app's look.
import { isNative } from './platform';

async function inPage(options: import('vant').DialogOptions): Promise<string> {
  const [{ showDialog }] = await Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style')]);
  return showDialog({ messageAlign: 'left', closeOnPopstate: true, ...options })
    .then(() => 'confirm')
    .catch((action: string) => action);
}

export async function showAlert(message: string, { title = '', button = 'OK' } = {}): Promise<void> {
  if (!isNative()) return void (await inPage({ title, message, confirmButtonText: button }));
  const { Dialog } = await import('@capacitor/dialog');
  await Dialog.alert({ title, message, buttonTitle: button });
}

/** Answers the number of the pressed button, 1 or 2; 0 when the dialog went without one. */
export async function showConfirm(
  message: string,
  { title = '', buttons = ['OK', 'Annuleren'] as [string, string] } = {},
): Promise<number> {
  const [first, second] = buttons;
  if (isNative()) {
    const { Dialog } = await import('@capacitor/dialog');
    const { value } = await Dialog.confirm({
      title,
      message,
      okButtonTitle: first,
      cancelButtonTitle: second,
    });
    return value ? 1 : 2;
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
