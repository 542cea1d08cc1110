import { designLimits, type SceneGraph } from '#design/scene';
import { checkPackedSize } from '../container/compressFigDataSync';
import { isFigKiwi } from '../container/figKiwiStream';
import { imageFolder } from '../container/openFigArchive';
import { readZipEntries } from '../container/readZipEntries';
import { usedImages } from '../images/usedImages';
import { layerWeight, sumOfWeights, type Weight } from './layerWeight';
import { writtenLayers } from './writtenLayers';

/** What the file of a design holds beside its pictures, packed and before that, when it was last read or written. */
interface KnownFile {
  readonly packed: number;
  readonly weight: Weight;
}

const files = new WeakMap<SceneGraph, KnownFile>();

/** How much heavier each design can surely become since it was last weighed. */
const rooms = new WeakMap<SceneGraph, Weight>();

export function weightOfDesign({ nodes }: SceneGraph): Weight {
  return sumOfWeights(writtenLayers(nodes).map(layerWeight));
}

/** Remembers how large the file of an open design is, which had this weight then. */
export function noteFile(graph: SceneGraph, file: Uint8Array, weight = weightOfDesign(graph)): void {
  if (isFigKiwi(file)) return;
  const others = [...readZipEntries(file)].filter(({ name }) => !name.startsWith(imageFolder));
  files.set(graph, { packed: others.reduce((sum, { packed }) => sum + packed.length, 0), weight });
  rooms.delete(graph);
}

/** Throws when an open design has become too large for its file. Without new pictures it is weighed only when `growth` could have made it so. */
export function checkFileSize(graph: SceneGraph, growth: Weight, hasNewPictures: boolean): void {
  const room = rooms.get(graph);
  const rest = { bytes: (room?.bytes ?? 0) - growth.bytes, values: (room?.values ?? 0) - growth.values };
  if (!hasNewPictures && rest.bytes >= 0 && rest.values >= 0) {
    rooms.set(graph, rest);
    return;
  }
  const { weight, share, packed } = estimateFile(graph);
  const { fileBytes, unpackedBytes, values } = designLimits;
  checkPackedSize(packed);
  if (weight.bytes > unpackedBytes || weight.values > values) {
    const excess = Math.max(weight.bytes / unpackedBytes, weight.values / values) - 1;
    throw new Error(
      'Тексты и контуры дизайна не поместятся в его файл. Упростите их или вынесите часть в другой дизайн.',
      {
        cause: `лишнее: ${Math.ceil(excess * 100)} %`,
      },
    );
  }
  rooms.set(graph, {
    bytes: Math.min(unpackedBytes - weight.bytes, (fileBytes - packed) / share),
    values: values - weight.values,
  });
}

/** About how many bytes the file of an open design has now, its weight, and how much of that is left once it is packed. */
export function estimateFile(graph: SceneGraph): { packed: number; weight: Weight; share: number } {
  const weight = weightOfDesign(graph);
  const known = files.get(graph) ?? { packed: 0, weight: { bytes: 0, values: 0 } };
  const share = known.weight.bytes > enoughToCompare ? known.packed / known.weight.bytes : usualShare;
  const pictures = [...usedImages(graph).values()].reduce((sum, { length }) => sum + length + bytesBesidePicture, 0);
  const packed = pictures + known.packed + Math.max(0, weight.bytes - known.weight.bytes) * share;
  return { packed, weight, share };
}

/** What an archive says about each of its files, with a name as long as that of a picture. */
const bytesBesidePicture = 200;

/** Outlines that nobody has packed yet take about half of their size. */
const usualShare = 0.5;
const enoughToCompare = 1024 ** 2;
