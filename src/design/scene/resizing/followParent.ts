import type { Rect, Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';
import { resizeAsItLies } from './resizeAsItLies';
import { textInRoom } from './textInRoom';

type Place = Rect & Pick<DesignNode, 'rotation'>;
type Resize = (room: Rect, oldParent: Size, newParent: Size, ratio: number | null) => Rect;

/** A layer's place in a parent of this size. */
interface Standing {
  readonly place: Place;
  readonly parent: Size;
}

/** How each layer lay before its parent was resized for the first time. */
const firstStandings = new WeakMap<DesignNode, Standing>();

/**
 * Where a layer comes to lie when its parent is resized. What `resize` rounds, or can't make smaller, would be lost on the way back. So it goes on from the
 * layer's first place, as long as nothing else has moved or resized the layer since.
 */
export function followParent(
  layer: DesignNode,
  old: Rect,
  oldParent: Size,
  newParent: Size,
  ratio: number | null,
  resize: Resize,
): Rect & Partial<Place> {
  const follow = ({ place, parent }: Standing, to: Size): ReturnType<typeof followParent> =>
    parent.width === to.width && parent.height === to.height
      ? { ...boxOf(place), ...(place.rotation !== layer.rotation && { rotation: place.rotation }) }
      : textInRoom(
          layer,
          place,
          parent,
          resizeAsItLies({ ...directionOf(layer), rotation: place.rotation }, place, ratio, (room, shownRatio) =>
            resize(room, parent, to, shownRatio),
          ),
        );
  const now = {
    place: { ...boxOf(old), rotation: layer.rotation },
    parent: { width: oldParent.width, height: oldParent.height },
  };
  const first = firstStandings.get(layer);
  const from = first ? partThatLeadsTo(now, first, { ...first.place, ...follow(first, oldParent) }) : now;
  firstStandings.set(layer, from);
  return follow(from, newParent);
}

function boxOf({ x, y, width, height }: Rect): Rect {
  return { x, y, width, height };
}

function directionOf({ type, flipX, flipY }: DesignNode) {
  return { type, flipX, flipY };
}

/** Each axis by itself: a text whose lines break anew has another height, and still its width. */
function partThatLeadsTo(now: Standing, first: Standing, expected: Place): Standing {
  const isKept = (...fields: (keyof Place)[]) =>
    fields.every((field) => Math.abs(expected[field] - now.place[field]) < 0.01);
  const [isKeptAcross, isKeptDown] = [isKept('x', 'width', 'rotation'), isKept('y', 'height', 'rotation')];
  if (isKeptAcross && isKeptDown) return first;
  // The sides of a turned layer aren't those of its parent.
  if (now.place.rotation || isKeptAcross === isKeptDown) return now;
  const [across, down] = isKeptAcross ? [first, now] : [now, first];
  const { x, width } = across.place;
  const { y, height } = down.place;
  return {
    place: { x, y, width, height, rotation: now.place.rotation },
    parent: { width: across.parent.width, height: down.parent.height },
  };
}
