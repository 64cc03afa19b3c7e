// Lies over the app while another page of the browser has it open.
import { createApp, ref } from 'vue';
import './openElsewhere.css';

const isElsewhere = ref(false);
let isMade = false;

export function showOpenElsewhere(isShown: boolean, takeOver: () => void): void {
  isElsewhere.value = isShown;
  if (isMade) return;
  isMade = true;
  const render = () =>
    isElsewhere.value && (
      <div class="open-elsewhere" role="alertdialog" aria-labelledby="open-elsewhere">
        <h1 id="open-elsewhere">Velaro is al open</h1>
        <p>De app staat open in een ander venster. Ga je hier verder, dan stopt hij daar.</p>
        <button type="button" class="button button-main" onClick={takeOver}>
          <span>Hier verder</span>
        </button>
      </div>
    );
  // apart from the app, which may be waiting for the store before it shows anything
  createApp({ name: 'OpenElsewhere', render }).mount(
    document.body.appendChild(document.createElement('div')),
  );
}
