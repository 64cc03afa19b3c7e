import { defineComponent } from 'vue';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { integer, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { PersonRow } from '../panel/PersonRow';
import { hasRead, type Recipient, useRecipients } from './recipients';

/** The recipients of a message in one list, each with how far it has come. */
export const WB_ConversationMessageDetailUsers = defineComponent({
  name: 'WB_ConversationMessageDetailUsers',
  props: inputs({ ConversationMessageGUID: text, Refresh: integer }),
  setup(props) {
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => recipients.source.refresh() });
    const recipients = useRecipients(() => own.ConversationMessageGUID);
    return () =>
      recipients.rows().length > 0 && (
        <WB_Section HasTitle>
          {{ title: () => 'Verstuurd aan', content: () => recipients.rows().map(row) }}
        </WB_Section>
      );
  },
});

const row = (recipient: Recipient) => (
  <PersonRow key={recipient.LocalConversationMessageUser.Id} person={recipient.LocalUser}>
    {{
      right: () => (
        <span class={['tag', hasRead(recipient) && 'tag-accepted']}>
          {/* between two people either may keep to themselves what they read */}
          {hasRead(recipient) ? 'Gelezen' : 'Verstuurd'}
        </span>
      ),
    }}
  </PersonRow>
);
