import { road } from './harness';
import { loseConnection, signIn } from './people';

road('Sanne signs in, and her stores stay on her phone', async ({ phone, step }) => {
  const sanne = await phone('Sanne');
  const stores = ['Amersfoort Vathorst', 'Bilthoven', 'Utrecht Centrum', 'Zeist Slotlaan'];
  const seeStores = async () => {
    for (const name of stores) await sanne.getByRole('button', { name }).waitFor();
  };
  await step('she signs in at the directory', () => signIn(sanne, 'Sanne'));
  await step('she chooses between the stores where she works', seeStores);
  await step('without a connection they are still there', async () => {
    await loseConnection(sanne);
    await sanne.reload();
    await sanne.goto(new URL('/Velaro/SelectStore', sanne.url()).href);
    await seeStores();
  });
});
