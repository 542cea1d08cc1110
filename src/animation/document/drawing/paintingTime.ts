import type { OutlineEdges } from '#basics';
import { artworkEdges } from '../artwork/artworkEdges';
import { clipEdges, layerEdges } from '../outline/layerEdges';
import type { AnimationProject, PreservedSvg } from '../project/AnimationProject';
import type { SceneNode } from './evaluateScene';

/**
 * Milliseconds for which a browser without a graphics card paints the edges of a frame, as far as they are many. Nobody can interrupt that.
 * Lines across each other take the most, since they are sorted anew each time that two change their places.
 */
export function paintingTime(nodes: readonly SceneNode[], frame: Pick<AnimationProject, 'width' | 'height'>): number {
  const scale = screenSide / Math.sqrt(frame.width * frame.height);
  const painted = new Set<PreservedSvg>();
  return nodes.reduce((sum, node) => sum + nodeTime(node, scale, painted), 0);
}

/** The frame is taken to fill a screen of so many pixels each way. */
const screenSide = 900;

/** Artwork that was `painted` already is only copied. */
function nodeTime(
  { original, pose, source, children = [] }: SceneNode,
  around: number,
  painted: Set<PreservedSvg>,
): number {
  if (pose.opacity <= 0) return 0;
  const scale = around * Math.sqrt(Math.abs(pose.scaleX * pose.scaleY));
  const side = Math.min(screenSide, scale * Math.max(pose.width, pose.height));
  let time = 0;
  for (const clip of pose.clips ?? []) time += fillTime(clipEdges(clip), side);
  if (source) {
    const inside = scale * Math.sqrt((pose.width * pose.height) / (source.width * source.height));
    return children.reduce((sum, child) => sum + nodeTime(child, inside, painted), time);
  }
  if (pose.image || (pose.svg && painted.has(pose.svg))) return time;
  if (pose.svg) {
    painted.add(pose.svg);
    const edges = artworkEdges(pose.svg);
    return time + fillTime(edges, side) + strokeTime(edges, side);
  }
  const edges = layerEdges(original);
  if (pose.fill !== 'none' || pose.fillGradient) time += fillTime(edges, side);
  if (pose.strokeWidth > 0 && (pose.stroke !== 'none' || pose.strokeGradient)) time += strokeTime(edges, side);
  return time;
}

/** As measured in Chromium: for each row of pixels that an edge goes through, and each time that it crosses another. */
function fillTime(edges: OutlineEdges, side: number): number {
  return inRow(edges) * side * 2e-5 + edges.crossings * 1.3e-5;
}

/** Both sides of a line are edges, and so are its corners and ends. */
function strokeTime(edges: OutlineEdges, side: number): number {
  return inRow(edges) * side * 8e-5 + edges.crossings * 4e-5 + edges.hooks * 0.04;
}

/** How many edges a row or a column goes through. */
const inRow = ({ across, along }: OutlineEdges) => Math.max(across, along);
