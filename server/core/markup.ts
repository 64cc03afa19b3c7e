/** A text as it may stand in a page of the server's own, also inside an attribute. */
export const escaped = (value: string) => value.replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`);
