/*
 * Draws a fixed screen in the common Layout: a title, an explanation that a manager has to add the
 * user to a store, and a button that logs out.
 */
import { defineComponent } from 'vue';
import { Button } from '#app/look/Button';
import { EmptyState } from '#app/look/SourceView';
import { Logout_Run } from '../entry/logout';
import { HeaderFullLayout } from './headers';
import { Layout } from './Layout';

/** For a user who works in no store: there is nothing to show but the way out. */
export const InvalidPermissions = defineComponent({
  name: 'InvalidPermissions',
  // There are no props and no state, so setup returns the render function straight away.
  setup: () => () => (
    <Layout>
      {{
        header: () => <HeaderFullLayout>{{ title: () => 'Geen winkel' }}</HeaderFullLayout>,
        content: () => (
          <EmptyState
            title="Je werkt nog in geen winkel"
            text="Vraag je leidinggevende om je aan een winkel toe te voegen en log daarna opnieuw in."
          />
        ),
        bottom: () => (
          <div class="footer">
            <Button onClick={() => Logout_Run()}>{() => 'Uitloggen'}</Button>
          </div>
        ),
      }}
    </Layout>
  ),
});
