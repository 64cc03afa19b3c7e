// The texts that the runtime shows by itself, by key. The home module words them for this app.
const texts: Record<string, string> = {};
export const setRuntimeTexts = (own: Record<string, string>) => void Object.assign(texts, own);
export const runtimeText = (key: string): string => texts[key] ?? '';
