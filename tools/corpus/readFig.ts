import { checkFigFile, decodeWholeRecord, openFigArchive } from '#design/formats';
import type { ImportedScene } from './readers';

/** What .fig files hold, by the type of their records. A list from another program must say the same. */
export async function readFig(bytes: Uint8Array, list?: string): Promise<ImportedScene> {
  const { nodeChanges, blobs, images, figKiwiVersion } = openFigArchive(
    bytes,
    { NodeChange: ['type'] },
    checkFigFile(bytes),
  );
  const counts: Record<string, number> = {};
  for (const { type = 'NONE' } of nodeChanges.map((node) => decodeWholeRecord(node) ?? node))
    counts[type] = (counts[type] ?? 0) + 1;
  const { version, records }: { version: number; records: typeof counts } = JSON.parse(list ?? 'null') ?? {
    version: figKiwiVersion,
    records: counts,
  };
  const differences = Object.keys({ ...counts, ...records }).filter((type) => counts[type] !== records[type]);
  if (version !== figKiwiVersion) differences.unshift('the version');
  if (differences.length) throw new Error(`The list beside it differs in ${differences.join(', ')}`);
  return {
    size: { width: 0, height: 0 },
    reference: 'none',
    frames: [],
    outcome: `version ${figKiwiVersion}, ${nodeChanges.length} records, ${blobs.length} blobs, ${images.length} pictures`,
    draw: () => '',
    drawReference: () => '',
  };
}
