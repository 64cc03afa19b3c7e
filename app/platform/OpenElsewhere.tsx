// Lies over the app while another page of the browser has it open.
import { defineComponent } from 'vue';
import { storeState, takeOver } from './openStore';

export const OpenElsewhere = defineComponent({
  name: 'OpenElsewhere',
  setup: () => () => (
    <>
      {storeState.isElsewhere && (
        <div class="open-elsewhere" role="alertdialog" aria-labelledby="open-elsewhere">
          <h1 id="open-elsewhere">Velaro is al open</h1>
          <p>De app is in een ander venster open. Ga hier verder, dan stopt hij daar.</p>
          <button type="button" class="button button-main" onClick={takeOver}>
            <span>Hier verder</span>
          </button>
        </div>
      )}
    </>
  ),
});
