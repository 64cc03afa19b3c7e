const controls = 'a, button, input, textarea, select, label, [role=button]';

/** Makes an element a button that may hold further controls: a tap on one of those is theirs alone. */
export function tappable(tap: (() => unknown) | undefined) {
  if (!tap) return {};
  return {
    role: 'button',
    tabindex: 0,
    onClick(event: MouseEvent) {
      if ((event.target as Element).closest(controls) === event.currentTarget) return tap();
    },
    onKeydown(event: KeyboardEvent) {
      if (event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return;
      event.preventDefault();
      return tap();
    },
  };
}
