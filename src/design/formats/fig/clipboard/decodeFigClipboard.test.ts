/*
 * Puts a clipboard page together by hand, from records through codec and container to HTML, and
 * decodes it, to show that an override leading nowhere doesn't cost the paste its instance.
 */
import { deflateSync } from 'fflate';
import { expect, test } from 'vitest';
import { createFigRecords, guid, layer } from '../../testing/createFigRecords';
import { writeFigKiwiContainer } from '../container/figKiwiStream';
import { getFigCodec, initFigCodec } from '../schema/figCodec';
import { encodeBuiltinSchema } from '../schema/figSchema';
import { writeClipboardPage } from './clipboardPage';
import { decodeFigClipboard } from './decodeFigClipboard';

test('an instance that speaks of a layer which its component has lost is pasted all the same', async () => {
  await initFigCodec();
  // Neither layer below has guid 99, so this path leads to nothing.
  const symbolOverrides = [{ guidPath: { guids: [guid(99)] }, visible: false }];
  const nodeChanges = createFigRecords(
    layer('SYMBOL', 30, 1),
    layer('INSTANCE', 10, 1, { name: 'Button', symbolData: { symbolID: guid(30), symbolOverrides } }),
  );
  const message = getFigCodec().encodeMessage({ type: 'NODE_CHANGES', nodeChanges, blobs: [] });
  const html = writeClipboardPage({
    design: writeFigKiwiContainer(deflateSync(encodeBuiltinSchema()), message),
    meta: { fileKey: 'other', pasteID: 1, dataType: 'scene' },
  });
  // A null result leaves no roots, so the expectation below fails instead of the destructuring
  // throwing.
  const { graph, rootIds = [] } = decodeFigClipboard(html) ?? {};
  expect(rootIds.map((id) => graph?.getNode(id)?.type)).toContain('INSTANCE');
});
