import { compositionAsProject, storeCompositionView } from '../compositions/compositionAsProject';
import { groupId } from '../compositions/groupId';
import type {
  AnimationProject,
  Composition,
  CompositionFrame,
  EmbeddedImage,
  Layer,
} from '../project/AnimationProject';
import { mapLayerValues } from '../project/mapLayerValues';
import { listAllLayers } from '../project/projectLayers';
import { artworkWithPicture, isPlainPhoto } from './artworkWithPicture';
import { shownPictures } from './shownPictures';

/**
 * The view with another picture in the place of the only one that this layer shows. Keys, effects and cuts stay. A layer that is nothing but a picture is
 * as wide as before and as high as the new one is then; in artwork, in a group and in a frame that crops it, it covers what the old one did.
 */
export function replacePicture(view: AnimationProject, layerId: string, image: EmbeddedImage): AnimationProject {
  return withPicture(view, layerId, (layer) => asItLies(layer, image));

  function withPicture(host: AnimationProject, id: string, change: (layer: Layer) => Layer): AnimationProject {
    const layer = host.layers.find((each) => each.id === id);
    const group = host.compositions?.find((each) => each.id === layer?.compositionId);
    if (!layer || !group) return { ...host, layers: host.layers.map((each) => (each === layer ? change(each) : each)) };
    const { project, own } = withOwnGroup(host, layer, group);
    const inner = compositionAsProject(project, own.id);
    // A photo may lie over itself, as over a blurred one that fills what it leaves free.
    const holders = own.layers.filter((each) => shownPictures(each, project).size);
    const replaced = holders.reduce(
      (changed, { id }) => withPicture(changed, id, (each) => inFrame(each, image, own)),
      inner,
    );
    return storeCompositionView(project, replaced, own.id);
  }
}

type Size = Pick<CompositionFrame, 'width' | 'height'>;

/** Copies of a layer show the same group, and keep their picture. */
function withOwnGroup(
  host: AnimationProject,
  layer: Layer,
  group: Composition,
): { project: AnimationProject; own: Composition } {
  if (listAllLayers(host).filter(({ compositionId }) => compositionId === group.id).length < 2)
    return { project: host, own: group };
  const own = { ...group, id: groupId(group.name) };
  const layers = host.layers.map((each) => (each === layer ? { ...layer, compositionId: own.id } : each));
  return { project: { ...host, layers, compositions: [...(host.compositions ?? []), own] }, own };
}

/** A picture that a group crops covers the group's frame: its middle is what one sees then. */
function inFrame(layer: Layer, image: EmbeddedImage, frame: Size): Layer {
  if (!fills(layer, frame) || (layer.svg && !isPlainPhoto(layer.svg))) return asItLies(layer, image);
  const scale = Math.max(frame.width / image.width, frame.height / image.height);
  const { svg: _, ...others } = layer;
  return {
    ...others,
    image,
    x: frame.width / 2,
    y: frame.height / 2,
    width: image.width * scale,
    height: image.height * scale,
  };
}

/** Whether a layer that lies straight, still and uncut reaches beyond every side of the frame. */
function fills(layer: Layer, frame: Size): boolean {
  const { x, y, width, height, rotation, scaleX, scaleY, anchorX, anchorY, tracks, clips } = layer;
  const isStraight = !rotation && scaleX === 1 && scaleY === 1 && !anchorX && !anchorY;
  const isPlain = isStraight && !clips && !Object.keys(tracks).length;
  const reaches = (middle: number, side: number, whole: number) =>
    middle - side / 2 < unseen && middle + side / 2 > whole - unseen;
  return isPlain && reaches(x, width, frame.width) && reaches(y, height, frame.height);
}

/** So little of a pixel may be missing. */
const unseen = 0.1;

function asItLies(layer: Layer, image: EmbeddedImage): Layer {
  if (layer.svg) return { ...layer, svg: artworkWithPicture(layer.svg, image) };
  if (!layer.image) return layer;
  if (layer.clipToRoundedBounds) return { ...layer, image };
  const higher = image.height / image.width / (layer.image.height / layer.image.width);
  return { ...mapLayerValues(layer, { height: (height) => height * higher }), image };
}
