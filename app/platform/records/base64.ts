// Bytes as text and back, by the engine's own conversions: in script a document of 20 MB takes seconds.

const { Buffer } = globalThis;
/** Web views from 2025 on have these. */
const newer = Uint8Array as { fromBase64?(text: string): Uint8Array };

export function toBase64(bytes: Uint8Array & { toBase64?(): string }): string {
  if (Buffer) return Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length).toString('base64');
  if (bytes.toBase64) return bytes.toBase64();
  let raw = '';
  // in slices, because a call takes only so many arguments
  for (let at = 0; at < bytes.length; at += 0x8000)
    raw += Reflect.apply(String.fromCharCode, null, bytes.subarray(at, at + 0x8000));
  return btoa(raw);
}

/** Throws on a text that is something else. */
export function fromBase64(text: string): Uint8Array {
  if (Buffer) {
    const bytes = Buffer.from(text, 'base64');
    // it skips the signs that it does not know
    if (bytes.length === Buffer.byteLength(text, 'base64')) return new Uint8Array(bytes);
  }
  if (newer.fromBase64) return newer.fromBase64(text);
  const raw = atob(text);
  const bytes = new Uint8Array(raw.length);
  for (let at = 0; at < raw.length; at++) bytes[at] = raw.charCodeAt(at);
  return bytes;
}
