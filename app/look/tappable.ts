const controls = 'a, button, input, textarea, select, label, [role=button]:not(.row-text)';

/**
 * Makes a row a button that may hold further controls: a tap on one of those is theirs alone. The keyboard and screen
 * readers find the button in the row's text, because to them a button holds nothing else.
 */
export function tappable(tap: (() => unknown) | undefined) {
  if (!tap) return { row: {}, text: {} };
  return {
    row: {
      onClick({ target, currentTarget }: MouseEvent) {
        const control = (target as Element).closest(controls);
        if (!control || control.contains(currentTarget as Element)) return tap();
      },
    },
    text: {
      role: 'button',
      tabindex: 0,
      onKeydown(event: KeyboardEvent) {
        if (event.target !== event.currentTarget || !['Enter', ' '].includes(event.key)) return;
        event.preventDefault();
        return tap();
      },
    },
  };
}
