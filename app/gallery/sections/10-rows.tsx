/*
 * Puts the list rows side by side in their variants: with and without icon, badge, second line,
 * tap handler and chevron, then the menu rows, the empty list, the load-more block and a section
 * of plain text. The content goes in through slots, objects of functions that the receiving
 * component calls when it renders. A row shows a variant by leaving a slot or prop out, so an
 * absent one here is part of the example. The small helpers above the section supply the parts
 * that several rows share.
 */
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItem_EmptyList } from '#app/libraries/DOvuri_Pat/WB_ListItem_EmptyList';
import { WB_ListItemContentRow } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow';
import { WB_ListItemContentRow_DetailsLayout } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_DetailsLayout';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_LoadMore } from '#app/libraries/DOvuri_Pat/WB_LoadMore';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { WB_Section_TitleLayout } from '#app/libraries/DOvuri_Pat/WB_Section_TitleLayout';
import { WB_Sectionized_Content } from '#app/libraries/DOvuri_Pat/WB_Sectionized_Content';
import { Badge } from '#app/look/Badge';
import { Icon } from '#app/platform/blocks/Icon';
import { showSuccess } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/**
 * Shared by the tappable rows, the menu rows and the load-more block, so the message speaks of a
 * row for the last one as well.
 */
const tapped = () => showSuccess('Je tikte op de rij');
/**
 * Handed over as the slot itself, without calling it. Each row then gets a vnode of its own; Vue
 * doesn't allow one vnode to be mounted in several places.
 */
const chevron = () => <Icon name="chevron_right" />;
/**
 * Returns a finished vnode, so call it inside a slot function, as the rows do. Without `look` the
 * class passed on is an empty string: `circle('calendar_today')` adds nothing, `circle('search',
 * 'x')` adds `x`.
 */
const circle = (icon: string, look = '') => (
  <WB_IconCircle ExtendedClass={look}>{{ icon: () => <Icon name={icon} /> }}</WB_IconCircle>
);

export const RowsSection = () => (
  <GallerySection title="Sectie en lijstrij">
    {() => (
      <>
        <WB_Section HasTitle>
          {{
            // Goes together with `HasTitle` on the section; the two sections further down that set
            // neither have rows alone.
            title: () => (
              <WB_Section_TitleLayout>
                {{
                  left: () => 'Sectie',
                  right: () => (
                    <button type="button" class="link">
                      Wijzig
                    </button>
                  ),
                }}
              </WB_Section_TitleLayout>
            ),
            content: () => (
              <>
                <WB_ListItemContentRow_v2 Click={tapped}>
                  {{
                    // The second argument lands on the icon circle, not on the row, so the mark
                    // for unread belongs to the circle.
                    left: () => circle('calendar_today', 'notification-new'),
                    title: () => 'Ongelezen rij',
                    badge: () => <Badge count={3} />,
                    content: () => 'Stip links van het icoon',
                    right: chevron,
                  }}
                </WB_ListItemContentRow_v2>
                <WB_ListItemContentRow_v2 Click={tapped}>
                  {{
                    left: () => circle('search', 'icon-circle-color-tertiary-light'),
                    title: () => 'Zoeken in berichten',
                    // The badge slot is filled here even though the count is zero, so what zero
                    // looks like is left to `Badge` and not to the row.
                    badge: () => <Badge count={0} />,
                    right: chevron,
                  }}
                </WB_ListItemContentRow_v2>
                <WB_ListItemContentRow class="unavailable">
                  {{
                    // This row stands for the unavailable state: no `Click`, no chevron, and a
                    // class on the row component in place of a prop.
                    left: () => circle('calendar_today'),
                    title: () => 'Niet beschikbaar',
                    content: () => 'Nog geen rooster',
                  }}
                </WB_ListItemContentRow>
              </>
            ),
          }}
        </WB_Section>

        <WB_Section>
          {{
            content: () => (
              <>
                <WB_ListItemContentRow_v2 Click={tapped}>
                  {{
                    // There is no `left` slot, so this row shows how the title sits when no icon
                    // precedes it. The icon on the right differs from the chevron because the row
                    // stands for a link that leaves the app.
                    title: () => 'Rij zonder icoon, die de app verlaat',
                    right: () => <Icon name="open_in_new" />,
                  }}
                </WB_ListItemContentRow_v2>
                <WB_ListItemContentRow>
                  {{
                    left: () => circle('event_available', 'icon-circle--notification-type-Schedule_Create'),
                    // The details layout fills the title slot with its own title and content, so
                    // the row's own `content` slot stays unused.
                    title: () => (
                      <WB_ListItemContentRow_DetailsLayout>
                        {{
                          title: () => 'Een titel die zo lang is dat hij over twee regels loopt',
                          // The `\n` is a real line break in the string. HTML folds it into a
                          // space unless the style keeps white space, so this text shows whether
                          // that style is in force.
                          content: () => 'De tweede regel\nhoudt zijn regeleinde',
                        }}
                      </WB_ListItemContentRow_DetailsLayout>
                    ),
                  }}
                </WB_ListItemContentRow>
                <WB_ListItemContentRow>
                  {{
                    left: () => circle('wb_sunny', 'icon-circle--notification-type-LeaveRequest'),
                    title: () => (
                      <WB_ListItemContentRow_DetailsLayout TextWrapTitle={false} TextWrapContent={false}>
                        {{
                          // The counterpart of the row above: with both wrap props false, a text
                          // this long has to be cut off. Shorten it and the row no longer shows
                          // the difference.
                          title: () => 'Een titel die zo lang is dat hij op één regel wordt afgekapt',
                          content: () => 'En ook de tweede regel blijft netjes binnen de breedte van de rij',
                        }}
                      </WB_ListItemContentRow_DetailsLayout>
                    ),
                    // Three digits beside a title that is too long, so badge, chevron and text
                    // compete for the same width.
                    badge: () => <Badge count={120} />,
                    right: chevron,
                  }}
                </WB_ListItemContentRow>
              </>
            ),
          }}
        </WB_Section>
        <div class="section">
          <MenuRow icon="inbox" title="Menurij" line="Met nieuws erachter" count={2} Click={tapped} />
          <MenuRow title="Gekozen" isChosen Click={tapped} />
          <MenuRow title="Niet gekozen" isChosen={false} Click={tapped} />
          <MenuRow icon="logout" title="Groep verlaten" isFinal needsNetwork Click={tapped} />
        </div>
        <WB_Section>{{ content: () => <WB_ListItem_EmptyList Text="Nog geen Vorjes" /> }}</WB_Section>
        <WB_LoadMore Text="Laad meer berichten" LoadMore={tapped} />
        <WB_Sectionized_Content>
          {{ content: () => 'Een sectie met tekst in plaats van rijen.' }}
        </WB_Sectionized_Content>
      </>
    )}
  </GallerySection>
);
