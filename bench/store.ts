/*
 * Measures reading and replacing rows in the store by calling functions by name in the page;
 * fillRows must come before readPages.
 */
import { measure } from './harness';

measure('a page of 25 rows of 20,000 from the store', '5 ms', async (bench) => {
  const store = await bench.store(await bench.phone());
  await store('fillRows', 20_000);
  return store('readPages');
});

measure('a replaced list of 1,000 rows in the store', '200 ms', async (bench) => {
  const store = await bench.store(await bench.phone());
  return store('replaceList', 1_000);
});
