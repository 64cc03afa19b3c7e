// Binary data as base64 and as text. In a text every character is one byte.
import { fromBase64, toBase64 } from '#app/platform';
import { readableSize } from '#app/platform/fileSize';

export const Base64ToBinary = (Base64: string): Uint8Array => fromBase64(Base64);
export const BinaryToBase64 = (Binary: Uint8Array): string => toBase64(Binary);
export const BinaryDataSize = (BinaryData: Uint8Array): number => BinaryData.length;

export const BinaryDataToText = (Binary: Uint8Array): string => atob(toBase64(Binary));
/** Fails on a character that is no byte. */
export const TextToBinaryData = (Text: string): Uint8Array => fromBase64(btoa(Text));

export const BinarySizeFormat = ({ Bytes, NrDecimals }: { Bytes: number; NrDecimals: number }) =>
  readableSize(Bytes, NrDecimals);
