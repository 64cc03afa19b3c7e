/** For the veil behind a sheet: Vant makes it a button, and gives it no name. */
export const sheetVeil: Record<string, string> = { 'aria-label': 'Sluiten' };
