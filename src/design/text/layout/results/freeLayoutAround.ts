import { type DesignNode, getSizingMode, type NodeChanges, type Rect, type SceneGraph, type Size } from '#design/scene';
import { visibleFlowChildren } from '../boxes/flowChildren';
import { axisOf, ownSizing } from '../boxes/sides';
import { keepSizeOfLetters } from '../boxes/textItem';
import type { LayoutBox } from '../engine/LayoutBox';
import { componentChain } from '../imported/componentChain';
import { framesAround } from '../imported/framesAround';
import { isFree, isInFile, setFree, unsetFree } from '../imported/trustsDerivedLayout';
import { childRect } from './applyLayoutResults';
import { workOutLayout } from './workOutLayout';

/**
 * For a layer that is about to change. What its design file says of the auto layout around it is over if all in that lies just where the studio itself
 * would put it: then it answers to changes as if it had been made here, which it mostly was.
 */
export function freeLayoutAround(graph: SceneGraph, layer: DesignNode, changes?: NodeChanges): void {
  // What an instance shows answers as its component does.
  for (const source of componentChain(graph, layer)) freeOwnLayout(graph, source);
  freeOwnLayout(graph, layer, changes);
}

function freeOwnLayout(graph: SceneGraph, layer: DesignNode, changes?: NodeChanges): void {
  const asked = askedFrames.get(graph) ?? new WeakSet();
  askedFrames.set(graph, asked);
  const root = outermostFrame(framesAround(graph, layer, changes), asked);
  if (!root) return;
  const layers = [root, ...layersInFlow(graph, root)];
  const frames = layers.filter(({ layoutMode }) => layoutMode !== 'NONE');
  for (const frame of frames) asked.add(frame);
  const held = frames.filter((frame) => !isFree(graph, frame) && isInFile(graph, frame));
  if (!held.length) return;
  for (const text of layers.filter(({ type }) => type === 'TEXT')) {
    const parent = graph.parentOf(text);
    if (parent) keepSizeOfLetters(parent, text);
  }
  setFree(graph, held);
  if (!liesAsWorkedOut(graph, root)) unsetFree(graph, held);
}

/** The frames of which this was asked already. */
const askedFrames = new WeakMap<SceneGraph, WeakSet<DesignNode>>();

function outermostFrame(frames: Iterable<DesignNode>, asked: WeakSet<DesignNode>): DesignNode | undefined {
  let root: DesignNode | undefined;
  for (const frame of frames) {
    if (asked.has(frame)) break;
    root = frame;
  }
  return root;
}

function layersInFlow(graph: SceneGraph, frame: DesignNode): readonly DesignNode[] {
  if (frame.layoutMode === 'NONE') return [];
  return visibleFlowChildren(graph, frame).flatMap((child) => [child, ...layersInFlow(graph, child)]);
}

/** What fills the room that it gets has its size from there. */
function liesAsWorkedOut(graph: SceneGraph, frame: DesignNode, given = filledSides(graph, frame)): boolean {
  const box = workOutLayout(graph, frame, given);
  const hugged = sides.filter((side) => ownSizing(frame, side) === 'HUG' && given[side] === undefined);
  const size = Object.fromEntries(hugged.map((side) => [side, box.result?.[side]]));
  return (frame.layoutMode === 'GRID' || isAt(frame, size)) && holdsAsWorkedOut(graph, box);
}

function holdsAsWorkedOut(graph: SceneGraph, { node: frame, children }: LayoutBox): boolean {
  return children.every((child) => {
    const { node } = child;
    const { width, height } = node;
    if (!isAt(node, childRect(graph, frame, child, false))) return false;
    if (node.layoutMode === 'NONE') return true;
    if (node.layoutMode === 'GRID') return liesAsWorkedOut(graph, node);
    return frame.layoutMode === 'GRID'
      ? liesAsWorkedOut(graph, node, { width, height })
      : holdsAsWorkedOut(graph, child);
  });
}

function filledSides(graph: SceneGraph, frame: DesignNode): Partial<Size> {
  const filled = sides.filter((side) => getSizingMode(graph, frame, axisOf(side)) === 'FILL');
  return Object.fromEntries(filled.map((side) => [side, frame[side]]));
}

const sides = ['width', 'height'] as const;

function isAt(node: DesignNode, box: Partial<Rect>): boolean {
  return Object.entries(box).every(([field, value]) => Math.abs(value - node[field as keyof Rect]) < tolerance);
}

/** Files round places and sizes. */
const tolerance = 0.01;
