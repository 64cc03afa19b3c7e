import { road } from './harness';
import { signIn, writeTo } from './people';

road('Jamila writes, and Sanne sees at once in which store there is news', async ({ phone, step }) => {
  const [sanne, jamila] = [await phone('Sanne'), await phone('Jamila')];
  await step('both sign in', async () => {
    await signIn(sanne, 'Sanne');
    await sanne.getByText('In welke winkel').waitFor();
    await signIn(jamila, 'Jamila');
    await jamila.getByRole('heading', { name: 'Documenten' }).waitFor();
  });
  await step('the badge stands at the store', async () => {
    await writeTo(jamila, 1, 'Zijn de lampen er?');
    const utrecht = sanne.getByRole('button', { name: 'Utrecht Centrum' });
    await utrecht.locator('.badge', { hasText: '1' }).waitFor();
  });
});
