import { inflateSync } from 'fflate';
import { parseFigKiwiChunks, readFigSchema } from '../fig/container/figKiwiStream';
import { readZipEntries } from '../fig/container/readZipEntries';
import { compileKiwiSchema } from '../kiwi/compileKiwiSchema';

/** Unpacks a file and reads all its values once, without any check: what opening it is compared with. */
export function decodeFigFile(file: Uint8Array): object {
  const [canvas] = readZipEntries(file);
  const [schema, message] = parseFigKiwiChunks(canvas.packed) ?? [];
  return compileKiwiSchema(readFigSchema(schema)).decodeMessage(inflateSync(message));
}
