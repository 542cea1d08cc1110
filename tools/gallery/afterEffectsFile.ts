/*
 * Writes a small After Effects project in memory, one composition with a layer for each of two
 * solids. `blendMode` goes to the sea's layer alone.
 */
import { writeAepComposition, writeAepFile, writeAepLayer, writeAepSolid } from '#animation/formats/testing';

/** A sun over the sea. Most blend modes can't come over. */
export function afterEffectsFile(blendMode = 0) {
  const sea = writeAepSolid({ id: 10, name: 'Море', width: 640, height: 160, color: [0.1, 0.4, 0.8] });
  const sun = writeAepSolid({ id: 11, name: 'Солнце', width: 120, height: 120, color: [1, 0.7, 0.2] });
  // `sourceId` ties a layer to the solid with that id.
  const layers = [writeAepLayer({ id: 1, sourceId: 11 }), writeAepLayer({ id: 2, sourceId: 10, blendMode })];
  return Buffer.from(
    writeAepFile([sea, sun, writeAepComposition({ id: 1, name: 'Закат', width: 640, height: 360, layers })]),
  );
}
