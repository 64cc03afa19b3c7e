/*
 * Gives icon blocks their shared inputs, click event, icon slot, classes and style; a block adds
 * its own look through `iconClasses`.
 */
import { boolean, startingAt, text } from '#app/platform';
import { event, inputs, places } from '#app/platform/blocks/blocks';

/** The inputs that all icon blocks have. */
export const iconInputs = inputs({
  IconColor: text,
  ExtendedClass: text,
  IsOnline: startingAt(boolean, true),
});
export const iconProps = { ...iconInputs, IconClicked: event() };
export const iconSlots = places<'icon'>();

export const iconClasses = (look: string, props: { ExtendedClass: string; IsOnline: boolean }) => [
  look,
  props.ExtendedClass,
  !props.IsOnline && 'icon-offline',
];
/**
 * An empty colour becomes undefined, so that Vue sets none and the icon inherits its surroundings'
 * colour.
 */
export const iconStyle = (props: { IconColor: string }) => ({ color: props.IconColor || undefined });
