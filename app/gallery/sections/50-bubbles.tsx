/*
 * Lays out a short conversation that passes through the states of a chat bubble: from someone
 * else, own, processing, sent, read, deleted, with a quote and with a day in the time. Sender,
 * time and status go in as props, while text, quote and options go in as slots. The line about an
 * added member and the composer at the end are plain markup, there to show their spacing against
 * the bubbles.
 */
import { Message_Options } from '#app/libraries/DOvuri_Pat/Message_Options';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { joinDateTime, today } from '#app/platform';
import { Icon } from '#app/platform/blocks/Icon';
import { GallerySection } from '../GallerySection';

/**
 * Joins a clock time to the current day, so `at('09:12')` is 09:12 today, even when that is still
 * to come. It runs again at each render; the conversation therefore doesn't age as a fixed date
 * would.
 */
const at = (time: string) => joinDateTime(today(), time);
/**
 * Used as the `options` slot of three bubbles, which all carry the same identifier "1". That
 * suffices for looks, but they can't be told apart by it.
 */
const options = () => <Message_Options MessageIdentifier="1" />;

export const BubblesSection = () => (
  <GallerySection title="Chatbellen">
    {() => (
      <>
        <Message_v2 UserName="Daan Visser" CreatedOn={at('09:12')}>
          {{ content: () => 'De nieuwe lampen zijn binnen.', options }}
        </Message_v2>
        <Message_v2 CreatedOn={at('09:14')} IsOwnMessage MessageStatusId={MessageStatus.processing}>
          {{
            content: () => 'Mooi, ik vul aan.',
            // An own bubble still being processed gets a warning button in the place where others
            // have their options, so the slot isn't tied to one component. The button has no
            // handler.
            options: () => (
              <button type="button" class="icon-button warning" aria-label="Niet verstuurd">
                <Icon name="warning" size={20} />
              </button>
            ),
          }}
        </Message_v2>
        <div class="automatic">Emre Yildiz is toegevoegd</div>

        <Message_v2 CreatedOn={at('09:20')} IsOwnMessage ShowDay MessageStatusId={MessageStatus.read}>
          {{
            // The quoted text is longer than the message it came from, so that the class for
            // cutting off has something to cut.
            quote: () => (
              <div class="quote">
                <div>
                  <div class="quote-name">Daan Visser</div>
                  <div class="trunc-text">De nieuwe lampen zijn binnen. Waar zullen we ze neerzetten?</div>
                </div>
              </div>
            ),
            content: () => 'Prachtig. Zet de tafellampen vooraan, die zijn in de aanbieding.',
            options,
          }}
        </Message_v2>
        <Message_v2 CreatedOn={at('09:21')} IsOwnMessage MessageStatusId={MessageStatus.sent}>
          {{ content: () => 'Tot zo!' }}
        </Message_v2>
        <Message_v2 CreatedOn={at('09:30')} MessageStatusId={MessageStatus.delete}>
          {{ content: () => 'Dit bericht is verwijderd' }}
        </Message_v2>
        <Message_v2 UserName="Jamila Bakkali" CreatedOn={at('10:02')} HasDayInTime>
          {{ content: () => 'Een reactie onder een bericht noemt ook de dag.', options }}
        </Message_v2>
        <div class="composer" style={{ marginTop: '12px' }}>
          <div class="composer-line">
            <button type="button" class="icon-button" aria-label="Bestand toevoegen">
              <Icon name="attach_file" />
            </button>
            <textarea class="composer-text" placeholder="Schrijf een reactie" />
            <button type="button" class="icon-button composer-send" aria-label="Versturen">
              <Icon name="send" size={20} />
            </button>
          </div>
        </div>
      </>
    )}
  </GallerySection>
);
