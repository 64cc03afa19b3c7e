// A file input empties by getting back the list that it held when its block started.

/** One for the whole page: the block that saved last decides. */
let savedFiles: FileList | null = null;

function inputIn(elementId: string): HTMLInputElement {
  const input = document
    .getElementById(elementId)
    ?.querySelector<HTMLInputElement>(':scope > input[type=file]');
  if (!input) throw new Error('no file input in this element');
  return input;
}

export function setFilesVar(elementId: string) {
  savedFiles = inputIn(elementId).files;
}

export function clearInput(elementId: string) {
  const input = inputIn(elementId);
  if (savedFiles) input.files = savedFiles;
}

export const JS_ClearInput = clearInput;
