/*
 * Fetches the white list as one text, lets the server split it at commas and flattens each piece
 * to `Text`.
 */
import type { Text1Record } from './records';
import { GetWhiteListStoreFromSiteProperties, String_Split } from './serverActions';

export async function GetWhiteListStore(): Promise<Text1Record[]> {
  const { WhiteListStore } = await GetWhiteListStoreFromSiteProperties({});
  const { List } = await String_Split({ Text: WhiteListStore, Delimiters: ',' });
  return List.map(({ Text }) => ({ Text: Text.Value }));
}
