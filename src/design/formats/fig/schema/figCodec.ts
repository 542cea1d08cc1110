/*
 * Compiles the schema of new files into one shared codec; asking for it before `initFigCodec` has
 * run throws.
 */
import { compileKiwiSchema } from '../../kiwi/compileKiwiSchema';
import type { KiwiCodec } from '../../kiwi/KiwiCodec';
import { builtinFigSchema } from './figSchema';

let codec: KiwiCodec | undefined;

/** Prepares the codec of new files, once. */
export async function initFigCodec(): Promise<void> {
  codec ??= compileKiwiSchema(builtinFigSchema());
}

export function getFigCodec(): KiwiCodec {
  if (!codec) throw new Error('Codec not initialized');
  return codec;
}
