import type { Composition, EmbeddedImage } from '../project/AnimationProject';
import type { SceneNode } from './evaluateScene';

/** Has the page decode the pictures that show soon after `time`, or right after the start when that lies ahead, so that none comes too late. */
export function decodeComingPictures(
  scene: Pick<Composition, 'layers' | 'duration'>,
  time: number,
  nodes: SceneNode[],
) {
  for (const { image, inPoint } of scene.layers)
    if (image && (inPoint - time + scene.duration) % scene.duration < secondsAhead) decodePicture(image);
  for (const { source, children } of nodes)
    if (source && children?.length) decodeComingPictures(source, children[0].time, children);
}

const secondsAhead = 0.4;

/** Whether the picture shows at once wherever it is drawn; otherwise `onReady` hears when it does. */
export function isPictureReady(image: EmbeddedImage, onReady: () => void): boolean {
  const picture = decodePicture(image);
  if (!picture.isReady) picture.decoded.then(onReady);
  return picture.isReady;
}

function decodePicture(image: EmbeddedImage): DecodedPicture {
  const known = pictures.get(image);
  if (known) return known;
  const element = new Image();
  element.src = image.source;
  const picture: DecodedPicture = { element, isReady: false, decoded: Promise.resolve() };
  const end = () => {
    picture.isReady = true;
  };
  // A damaged picture never gets any readier.
  picture.decoded = element.decode().then(end, end);
  pictures.set(image, picture);
  return picture;
}

interface DecodedPicture {
  /** Kept, because the page holds on to a picture's data only while an element has it. */
  element: HTMLImageElement;
  isReady: boolean;
  decoded: Promise<void>;
}

const pictures = new WeakMap<EmbeddedImage, DecodedPicture>();
