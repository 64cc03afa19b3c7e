/** Stands for a deleted message. */
export const CONST_GetRemoveMesage = (): string => 'Dit bericht is verwijderd';

/** Follows the name of somebody who no longer works here. */
export const CONST_GetSuffixFormatInactiveUser = (): string => ' (inactief)';

/** What the fields take, and the server with them: everybody's phone gets it. */
export const [longestMessage, longestGroupName] = [10_000, 50];
