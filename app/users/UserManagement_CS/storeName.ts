const prefix = 'VORA ';

/** A store's name as screens show it: without the chain's own. */
export const Format_StoreNameWithoutPrefix = (StoreName: string): string =>
  StoreName.startsWith(prefix) ? StoreName.slice(prefix.length) : StoreName;
