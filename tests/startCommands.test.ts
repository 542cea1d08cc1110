import { execFile } from 'node:child_process';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';

test('a command for the data doesn’t build the running studio anew for the settings of its terminal', async () => {
  const env = {
    ...process.env,
    FRESTOVANE_DATA: join(tmpdir(), 'no-studio'),
    VITE_PUBLIC_ADDRESS: 'https://other.test',
  };
  const output = await new Promise((resolve) =>
    execFile(process.execPath, ['tools/start.js', 'review'], { env }, (_, printed, failures) =>
      resolve(printed + failures),
    ),
  );
  expect(output).toMatch(/^\S+ holds no studio's data/);
});
