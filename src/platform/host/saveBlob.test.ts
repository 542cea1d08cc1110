/*
 * Checks what `saveBlob` hands to a host shell, and that it refuses while the bridge is missing.
 */
import { expect, test } from 'vitest';
import { saveBlob } from './saveBlob';
import { createTestHostShell } from './testing/createTestHostShell';

// The lengths surround 32,768 and leave 0, 1 or 2 bytes after division by 3, which covers each
// padding of base64.
test.each([0, 1, 32_767, 32_768, 32_769, 300_000])(
  'a file of %i bytes reaches the host shell whole',
  async (length) => {
    // `k >> 8` shifts the pattern every 256 bytes, so swapped blocks would show.
    const bytes = Uint8Array.from({ length }, (_, k) => (k * 7 + (k >> 8)) % 256);
    const shell = createTestHostShell();
    await expect(saveBlob(new Blob([bytes]), 'a.bin')).resolves.toBe('saved');
    shell.remove();
    const [name, type, base64] = shell.calls[0].args;
    expect([name, type]).toEqual(['a.bin', 'application/octet-stream']);
    expect(base64).toBe(Buffer.from(bytes).toString('base64'));
  },
);

test('an iOS shell without its bridge can’t save yet', async () => {
  const shell = createTestHostShell({ objects: ['webkit'] });
  await expect(saveBlob(new Blob([]), 'a.bin')).rejects.toThrow('Мост приложения ещё не готов.');
  shell.remove();
});
