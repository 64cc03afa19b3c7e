/*
 * Splits the recipients of one message into those who have read it and those who have not, and
 * shows each group under its own title. The rows come from the shared source in recipients, which
 * is read again when the parameters change; SourceView stands around the lists and gets the texts
 * for a message without recipients.
 */
import { defineComponent } from 'vue';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { SourceView } from '#app/look/SourceView';
import { integer, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { PersonRow } from '../panel/PersonRow';
import { hasRead, type Recipient, useRecipients } from './recipients';

/** Who has read a message, and who has not yet. */
export const WB_ConversationMessageDetail_Block = defineComponent({
  name: 'WB_ConversationMessageDetail_Block',
  props: inputs({ ConversationMessageGUID: text, Refresh: integer }),
  setup(props) {
    // The callback names recipients before it is declared. That works because the name is looked
    // up when the callback runs, which must be after setup has passed the next line.
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => recipients.source.refresh() });
    const recipients = useRecipients(() => own.ConversationMessageGUID);
    function lists() {
      // One test and its opposite, so a recipient stands in exactly one list and moves over when
      // the status becomes read.
      const UsersOpened = recipients.rows().filter(hasRead);
      const UsersNotOpened = recipients.rows().filter((one) => !hasRead(one));
      return [
        section(
          'Gelezen door',
          UsersOpened,
          <WB_ListItem_EmptyList Text="Nog niemand" MaterialIconNameId="done" />,
        ),
        section(
          'Nog niet gelezen',
          UsersNotOpened,
          <WB_ListItem_EmptyList Text="Iedereen heeft het gelezen" MaterialIconNameId="done_all" />,
        ),
      ];
    }
    return () => (
      <SourceView
        source={recipients.source}
        isEmpty={recipients.rows().length === 0}
        emptyTitle="Nog geen ontvangers"
        emptyText="Zodra je bericht is bezorgd, zie je hier wie het heeft gelezen."
      >
        {lists}
      </SourceView>
    );
  },
});

/**
 * An empty group keeps its title and shows nobody in place of rows.
 */
const section = (title: string, people: Recipient[], nobody: unknown) => (
  <WB_Section HasTitle>
    {{
      title: () => title,
      content: () =>
        people.length
          ? people.map((one) => (
              <PersonRow key={one.LocalConversationMessageUser.Id} person={one.LocalUser} />
            ))
          : nobody,
    }}
  </WB_Section>
);
