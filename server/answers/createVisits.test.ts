import { expect, test } from 'vitest';
import { createDiskShares } from './createDiskShares';
import { createVisits } from './createVisits';

const megabytes = (count: number) => count * 1024 * 1024;

test('whoever waits to get more into memory keeps counting what they sent, and all get through', async () => {
  const beginVisit = createVisits(
    { partyOf: (address) => address },
    createDiskShares(() => 1e9),
  );
  const visits = Array.from({ length: 20 }, () => beginVisit('crowd', () => {}));
  let held = 0;
  let mostHeld = 0;
  const uploads = visits.map(async ({ brought, inMemory, end }) => {
    await brought.enter(megabytes(30));
    held++;
    mostHeld = Math.max(mostHeld, held);
    await inMemory(megabytes(36), () => new Promise((resolve) => setTimeout(resolve, 5)));
    held--;
    end();
  });
  await Promise.all(uploads);
  expect(mostHeld).toBe(5);
});
