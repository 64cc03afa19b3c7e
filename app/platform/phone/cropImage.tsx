// Lets the user cut and turn a picture, on a page of its own over the app.

import type { CropperImage, CropperSelection } from 'cropperjs';
import { createApp, defineComponent, onMounted, ref } from 'vue';
import { Icon } from '../blocks/Icon';
import { whenTurned } from '../blocks/turned';
import { visit } from '../screens/navigation';
import { type Answer, answer, cancelled, disconnected } from './answer';
import { toBlob } from './images';
import { closeOnBack } from './platform';

interface CropOptions {
  title?: string;
  /** Width divided by height; free when left out. */
  aspectRatio?: number;
}

/**
 * The page only reports; the promise inside settles on the first of Gereed, Annuleren and the Back
 * key. After that settling again does nothing, so a late canvas cannot undo a cancel.
 */
export const cropImage = (picture: Blob, options: CropOptions = {}): Promise<Answer<Blob>> =>
  answer(async () => {
    // Remembered before the loading starts: if the number differs afterwards, the page would open
    // over a screen that did not ask for it.
    const { number } = visit;
    // the first registers its elements
    await Promise.all([import('cropperjs'), import('./cropImage.css')]).catch(() => {
      throw disconnected();
    });
    if (number !== visit.number) throw cancelled(); // the user has gone elsewhere
    const address = URL.createObjectURL(picture);
    const place = document.body.appendChild(document.createElement('div'));
    // Does nothing until the page exists, so that the cleanup can call it even when creating the
    // app throws.
    let close = () => {};
    try {
      return await new Promise<Blob>((resolve, reject) => {
        const app = createApp(CropPage, {
          ...options,
          address,
          onCancel: () => reject(cancelled()),
          onDone: (canvas: HTMLCanvasElement) => toBlob(canvas, picture.type, 90).then(resolve, reject),
        });
        const leaveBackKey = closeOnBack(() => reject(cancelled()));
        close = () => {
          leaveBackKey();
          app.unmount();
        };
        app.mount(place);
      });
    } finally {
      // Runs after a result, a cancel and an error alike. Without it the Back key would stay
      // taken, the element would stay in the body and the object URL would keep the picture in
      // memory.
      close();
      place.remove();
      URL.revokeObjectURL(address);
    }
  });

const corners = ['ne', 'nw', 'se', 'sw'];
/** Around the picture: what lies outside the canvas cannot be seen or touched, and a swipe from the edge goes back. */
const roomForCorners = 24;

const CropPage = defineComponent({
  name: 'CropPage',
  props: {
    title: { type: String, default: 'Bijsnijden' },
    aspectRatio: Number,
    address: { type: String, required: true },
  },
  emits: ['cancel', 'done'],
  setup(props, { emit }) {
    const image = ref<CropperImage>();
    const selection = ref<CropperSelection>();

    /** Where the picture lies on its canvas. */
    function pictureBounds() {
      const { x, y, width, height } = image.value!.getBoundingClientRect();
      const canvas = image.value!.parentElement!.getBoundingClientRect();
      return { x: x - canvas.x, y: y - canvas.y, width, height };
    }

    /** The whole picture in view, as much of it chosen as the proportions allow. */
    function showWhole() {
      image.value!.$center('contain');
      const { clientWidth, clientHeight } = image.value!.parentElement!;
      const whole = pictureBounds();
      const room = 2 * roomForCorners;
      image.value!.$scale(Math.min((clientWidth - room) / whole.width, (clientHeight - room) / whole.height));
      const { x, y, width, height } = pictureBounds();
      // Without an aspect ratio both limits are infinite, here directly and below through the
      // division by 0, so the whole picture is chosen.
      const wide = Math.min(width, height * (props.aspectRatio ?? Number.POSITIVE_INFINITY));
      const high = Math.min(height, width / (props.aspectRatio ?? 0));
      selection.value!.$change(x + (width - wide) / 2, y + (height - high) / 2, wide, high);
    }

    // Cancelling the event makes the selection keep its old place. showWhole's own change passes
    // through here too and touches the picture's edges, so without the slack a rounding difference
    // could refuse it.
    function keepInside(event: CustomEvent<{ x: number; y: number; width: number; height: number }>) {
      const { x, y, width, height } = event.detail;
      const picture = pictureBounds();
      const slack = 1; // fractions of a pixel
      const inside =
        x >= picture.x - slack &&
        y >= picture.y - slack &&
        x + width <= picture.x + picture.width + slack &&
        y + height <= picture.y + picture.height + slack;
      if (!inside) event.preventDefault();
    }

    // A quarter turn swaps the width and height of the bounds, so the picture is fitted and the
    // selection made anew; what the user had selected is lost.
    function turn() {
      image.value!.$rotate('90deg');
      showWhole();
    }

    async function done() {
      // as many pixels as the picture itself has there, not as the screen shows
      const [a, b] = image.value!.$getTransform();
      const { width } = selection.value!;
      emit('done', await selection.value!.$toCanvas({ width: Math.round(width / Math.hypot(a, b)) }));
    }

    // The picture must have loaded before it can be measured, hence $ready, also when whenTurned
    // calls this again.
    const show = () => image.value!.$ready(showWhole);
    onMounted(show);
    whenTurned(show);

    return () => (
      <div class="crop-page" role="dialog" aria-label={props.title}>
        <header>
          <button type="button" onClick={() => emit('cancel')}>
            Annuleren
          </button>
          <h1>{props.title}</h1>
          <button type="button" onClick={done}>
            Gereed
          </button>
        </header>
        <cropper-canvas>
          <cropper-image ref={image} src={props.address} alt="De foto" rotatable scalable translatable />
          <cropper-shade hidden />
          <cropper-selection
            ref={selection}
            aspect-ratio={props.aspectRatio}
            movable
            resizable
            onChange={keepInside}
          >
            <cropper-grid role="grid" bordered covered />
            <cropper-handle action="move" theme-color="transparent" />
            {corners.map((corner) => (
              <cropper-handle action={`${corner}-resize`} theme-color="transparent" />
            ))}
          </cropper-selection>
        </cropper-canvas>
        <footer>
          <button type="button" aria-label="Draaien" onClick={turn}>
            <Icon name="rotate_right" />
          </button>
        </footer>
      </div>
    );
  },
});
