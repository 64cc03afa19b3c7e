/*
 * Shows message cards standing still on the page, and buttons that raise the same messages through
 * `showMessage`. Texts and kinds come from one table, so a card and its button can't drift apart.
 * Between the cards stand the icon messages, which take their look from a class instead of a kind.
 */
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { Button } from '#app/look/Button';
import { MessageCard, MessageKind, showMessage } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

/**
 * The keys double as names in `MessageKind` and as button labels, so a key that is missing there
 * fails the type check.
 */
const texts = {
  error: 'Het bestand kan niet worden opgeslagen',
  success: 'Je verlofaanvraag is verzonden',
  warning: 'Je hebt nog niet alles ingevuld',
  info: 'Het bericht is niet meer beschikbaar',
};
/**
 * `Object.keys` is typed as plain strings, hence the cast. The buttons follow the order of the
 * table: error, success, warning, info.
 */
const kinds = Object.keys(texts) as (keyof typeof texts)[];
/**
 * `card('error')` pairs `texts.error` with `MessageKind.error`; one key picks both.
 */
const card = (kind: keyof typeof texts) => <MessageCard text={texts[kind]} kind={MessageKind[kind]} />;

export const MessagesSection = () => (
  <GallerySection title="Melding en offline">
    {() => (
      <>
        <div style={{ display: 'grid', gap: '8px', margin: '0 12px' }}>
          {card('error')}
          {card('success')}
        </div>
        <WB_IconMessage
          Message="Je bent offline. Je ziet wat al is opgehaald."
          MaterialIconNameId="cloud_off"
          ExtendedClass="warning"
        />
        <div style={{ display: 'grid', gap: '8px', margin: '0 12px' }}>
          {card('warning')}
          {card('info')}
        </div>
        <WB_IconMessage
          Message="Beschikbaar voor overname"
          MaterialIconNameId="check"
          ExtendedClass="availability availability--accepted"
        />
        <WB_IconMessage
          Message="Niet beschikbaar voor overname"
          MaterialIconNameId="clear"
          ExtendedClass="availability availability--rejected"
        />
        <WB_IconMessage
          Message="Je kunt geen antwoord meer geven op dit verzoek. "
          MaterialIconNameId="info_outline"
          ExtendedClass="decision--text-rejected"
        />
        <div class="buttons" style={{ margin: '8px 12px' }}>
          {kinds.map((kind) => (
            <Button key={kind} kind="secondary" onClick={() => showMessage(texts[kind], MessageKind[kind])}>
              {() => `Toon ${kind}`}
            </Button>
          ))}
        </div>
      </>
    )}
  </GallerySection>
);
