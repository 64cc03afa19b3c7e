// Lies over the app while another page of the browser has it open.
import { createApp, type Ref } from 'vue';
import './openElsewhere.css';

export function showOpenElsewhere(isElsewhere: Ref<boolean>, takeOver: () => void): void {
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
