/*
 * Draws a person's picture and falls back to initials, or to an icon when the name yields none. A
 * watcher turns bytes or a given URL into one address, and the render function adds the pass to
 * it. The image's own events record which address failed, and that decides between picture and
 * initials.
 */
import { defineComponent, type PropType, ref, watch } from 'vue';
import { Icon } from '../platform/blocks/Icon';
import { withPass } from '../platform/calls/access';

function initialsOf(name: string): string {
  // not the bracket of "(inactief)"
  const words = name.split(/\s+/).filter((word) => /^[\p{L}\p{N}]/u.test(word));
  // First and last word only: "Sanne van der Berg" gives SB, and a single word gives one letter.
  const ends = words.length > 1 ? [words[0], words.at(-1)!] : words;
  return ends
    .map((word) => [...word][0] ?? '')
    .join('')
    .toUpperCase();
}

/** A person's picture, from bytes or from an address; without one, initials on a soft tint. */
export const Avatar = defineComponent({
  name: 'Avatar',
  props: {
    Name: { type: String, default: '' },
    Image: { type: Object as PropType<Uint8Array>, default: undefined },
    URL: { type: String, default: '' },
    IsOnline: Boolean,
    /** 40, or 48 in the chat list, 56 in the profile, 64 for an upload. */
    size: { type: Number as PropType<40 | 48 | 56 | 64>, default: 40 },
  },
  setup(props) {
    const address = ref('');
    watch(
      () => [props.Image, props.URL] as const,
      ([bytes, given], _before, onCleanup) => {
        // Bytes take precedence; the URL counts only when there are none.
        if (!bytes?.length) {
          address.value = given;
          return;
        }
        const made = URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>]));
        address.value = made;
        // Runs before the next change and on unmount; without it the browser would keep each blob
        // in memory.
        onCleanup(() => URL.revokeObjectURL(made));
      },
      { immediate: true },
    );
    // Holds the address that failed rather than a flag, so a different address is tried without a
    // reset.
    const failed = ref('');
    return () => {
      const picture = withPass(address.value);
      const isShown = picture && picture !== failed.value;
      const initials = initialsOf(props.Name);
      // "S" has code 83, which is odd, so it gets the tint. Without initials the code is NaN,
      // which counts as false here.
      const tint = initials.charCodeAt(0) % 2 ? 'avatar-tertiary' : '';
      return (
        <span class={['avatar', `avatar-${props.size}`, tint]}>
          {picture && (
            <img
              src={picture}
              alt=""
              class={{ hidden: !isShown }} // it stays, and may still come
              onError={() => {
                failed.value = picture;
              }}
              onLoad={() => {
                failed.value = '';
              }}
            />
          )}
          {!isShown && <span aria-hidden="true">{initials || <Icon name="person" />}</span>}
          {props.IsOnline && <span class="avatar-online" role="img" aria-label="Online" />}
        </span>
      );
    };
  },
});
