import type { FunctionalComponent, TextareaHTMLAttributes } from 'vue';
import './compose.css';

/** The growing text field of the compose bar; it takes the attributes of a text area. */
export const MessageField: FunctionalComponent<TextareaHTMLAttributes> = (attributes) => (
  <div class="composer-field" data-text={attributes.value}>
    <textarea
      class="composer-text"
      aria-label="Bericht"
      placeholder="Typ een bericht"
      dir="auto"
      maxlength={10_000}
      {...attributes}
    />
  </div>
);
MessageField.inheritAttrs = false;
