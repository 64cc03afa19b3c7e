// Which files the general settings allow, and what the user reads about one that they do not.
import { computed } from 'vue';
import { LocalGeneralSetting_GetByCode } from '#app/libraries/DOvuri_Lib/settings';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { useSource } from '#app/platform/blocks/blocks';
import type { PhoneFile } from '#app/platform/phone/files';

export interface Limits {
  /** MIME types, separated by commas. */
  types: string;
  megabytes: number;
}

/** With `needsBoth` one setting without the other counts for nothing. */
export function useLimits(codes: { types: string; size: string }, { needsBoth = false } = {}) {
  const GetLocalGeneralSettings = useSource([], () =>
    LocalGeneralSetting.rows((q) => q.where('Code', 'in', [codes.types, codes.size]).limit(2)),
  );
  return computed((): Limits => {
    const { data } = GetLocalGeneralSettings;
    const setting = (code: string) =>
      needsBoth && data.length < 2 ? undefined : data.find(({ Code }) => Code === code);
    return {
      types: setting(codes.types)?.TextValue ?? '',
      megabytes: Math.trunc(setting(codes.size)?.NumberValue ?? 0),
    };
  });
}

export const tooLarge = ({ megabytes }: Limits) =>
  `Dit document overschrijdt de maximale grootte van ${megabytes} mb.`;

/** Why an image or document is refused; "" when it is not. `extensions` is the code of the setting that lists them. */
export async function refusalOf(
  { type, size }: PhoneFile,
  limits: Limits,
  extensions: string,
): Promise<string> {
  if (!isOnWhiteList(type, limits.types))
    return `Upload een document met een ${(await LocalGeneralSetting_GetByCode(extensions)).TextValue} extensie.`;
  return size > limits.megabytes * 1024 * 1024 ? tooLarge(limits) : '';
}
