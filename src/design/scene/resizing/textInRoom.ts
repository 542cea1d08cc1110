import { isTurned } from '../geometry/localMatrix';
import type { Point } from '../geometry/Point';
import type { Rect, Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';
import { placeAtTextSize, textAlignmentShares } from '../text/placeAtTextSize';
import { roomOf } from './resizeAsItLies';

/**
 * Where a text lies in the room that it gets when its parent is resized. What follows its letters stays as large as these, or gets `growth` times as
 * large with them. The text stays in the middle if it stood there, and else where its lines begin.
 */
export function textInRoom<Room extends Rect>(text: DesignNode, old: Rect, parent: Size, room: Room, growth = 1): Room {
  if (!hugsLetters(text) && !hugsLines(text)) return room;
  const size = { width: hugsLines(text) ? room.width : old.width * growth, height: old.height * growth };
  if (size.width === room.width && size.height === room.height) return room;
  return { ...room, ...placeAtTextSize(Object.assign({ ...text }, room), size, heldPoint(text, old, parent)), ...size };
}

export function hugsLetters({ type, textAutoResize, textPathData }: DesignNode): boolean {
  return type === 'TEXT' && textAutoResize === 'WIDTH_AND_HEIGHT' && !textPathData;
}

function hugsLines({ type, textAutoResize, textPathData }: DesignNode): boolean {
  return type === 'TEXT' && textAutoResize === 'HEIGHT' && !textPathData;
}

/**
 * In shares of the text's width and height. A line about as long as its parent is wide doesn't tell whether it stands in the middle, unless it lies
 * halfway down, too: cards are often as wide as their longest line needs.
 */
function heldPoint(text: DesignNode, old: Rect, parent: Size): Point {
  const { x, y, width, height } = roomOf(text, old);
  const beside = parent.width / 2 - x - width / 2;
  const hasRoom = width < parent.width * 0.8 || Math.abs(parent.height / 2 - y - height / 2) < height / 2;
  const isInMiddle = Math.abs(beside) <= tolerance && Math.abs(x) > tolerance && hasRoom;
  if (!isInMiddle) return { x: textAlignmentShares[text.textAlignHorizontal], y: 0.5 };
  // What lies in the very middle stays there, so that the text never gets further from it.
  return { x: 0.5 + (isTurned(text) || !width ? 0 : beside / width), y: 0.5 };
}

/** Whoever places by eye is a little off. */
const tolerance = 2;
