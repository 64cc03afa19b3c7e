/*
 * Shows long and short text with the read-more block, a picture that opens in the lightbox, and a
 * picture and a video frame in boxes of the same proportions. The drawing is imported once and
 * serves both the lightbox and the box.
 */
import lamps from '#app/art/demo-4-lamps.svg';
import { WB_AspectRatio } from '#app/libraries/DOvuri_Pat/WB_AspectRatio';
import { WB_TextWithReadMore } from '#app/libraries/DOvuri_Pat/WB_TextWithReadMore';
import { WB_YoutubePlayIframe } from '#app/libraries/DOvuri_Pat/WB_YoutubePlayIframe';
import { Button } from '#app/look/Button';
import { openLightbox } from '#app/look/lightbox';
import { GallerySection } from '../GallerySection';

/**
 * Has to stay long enough to be cut off; the short text beside it shows the case where everything
 * fits.
 */
const long =
  'Top gedaan, vroege ploeg! Houd de voorste schappen vol tot 18:00 en draai het kaartje om zodra een kussen op is. Vanaf maandag wisselen we de tafels aan de voorkant, en daarna komen de lampen aan de beurt.';
/**
 * `name` becomes both a class on the wrapper and the `ElementId` of the text, so each call needs a
 * name of its own.
 */
const readMore = (text: string, name: string) => (
  <div class={`${name} section section-padded`}>
    <WB_TextWithReadMore Text={text} ElementId={name} />
  </div>
);

export const MediaSection = () => (
  <GallerySection title="Beeld en lange tekst">
    {() => (
      <>
        {readMore(long, 'gallery-long')}
        {readMore('Een korte tekst past altijd.', 'gallery-short')}
        <div class="section section-padded">
          <Button kind="secondary" onClick={() => openLightbox([lamps])}>
            {() => 'Foto vergroten'}
          </Button>
        </div>
        <div class="section">
          <WB_AspectRatio Aspect1={16} Aspect2={9}>
            {{ contentInAspectRatio: () => <img src={lamps} alt="Lampen in de winkel" /> }}
          </WB_AspectRatio>
        </div>
        <div class="section">
          <WB_AspectRatio Aspect1={16} Aspect2={9}>
            {{
              // The frame takes the same slot and the same 16 and 9 as the picture above, so the
              // two boxes can be compared.
              contentInAspectRatio: () => (
                <WB_YoutubePlayIframe YoutubeEmbedURL="https://example.com/stays-blank" />
              ),
            }}
          </WB_AspectRatio>
        </div>
      </>
    )}
  </GallerySection>
);
