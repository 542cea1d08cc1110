/*
 * Runs the import client against its real worker: a failed file, a closed client and refused
 * sizes.
 */
import { expect, test } from 'vitest';
import { createAepImportClient } from './createAepImportClient';

test('the worker says why it can’t read a file, and goes on working', async () => {
  const client = createAepImportClient();
  const reason = 'After Effects: Invalid AEP RIFX/RIFF Egg! signature.';
  await expect(client.inspect(new Blob(['This is no project.']))).rejects.toThrow(reason);
  // The failed inspection left nothing to convert, yet the worker still replies.
  await expect(client.convert(1)).rejects.toThrow('Invalid AEP worker request.');
  client.close();
});

test('a closed client answers nobody any more', async () => {
  const client = createAepImportClient();
  // Still unanswered when the client closes, so closing has to reject it.
  const waiting = client.convert(1);
  client.close();
  await expect(waiting).rejects.toThrow('AEP import was cancelled.');
  await expect(client.convert(1)).rejects.toThrow('AEP import was cancelled.');
});

// Nothing at all, and one byte above the limit.
test.each([0, 8_000_001])('a file of %i bytes is refused before it is read', async (size) => {
  const client = createAepImportClient();
  await expect(client.inspect(new Blob([new Uint8Array(size)]))).rejects.toThrow('AEP file size must be');
  client.close();
});
