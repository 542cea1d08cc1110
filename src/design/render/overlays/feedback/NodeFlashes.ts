import { AI_ACTIVE_COLOR, AI_DONE_COLOR, AI_PULSE_PERIOD, type Color } from '#design/scene';
import type { Box } from '../../shapes/roundedRects';
import { inNode, type OverlayContext, selectionColors } from '../OverlayContext';
import { strokeBox } from '../strokeOnPixels';

/** Rings that show for a moment where something is, and those around what the assistant works on. */
export class NodeFlashes {
  readonly #changed: () => void;
  #flashes: readonly Flash[] = [];
  readonly #aiActiveNodes = new Set<string>();
  #aiDoneFlashes: readonly Flash[] = [];

  /** `changed` asks for a frame. */
  constructor(changed: () => void) {
    this.#changed = changed;
  }

  /** Whether the next frame shows other rings than this one. */
  get hasActiveFlashes(): boolean {
    return this.#flashes.length + this.#aiActiveNodes.size + this.#aiDoneFlashes.length > 0;
  }

  flashNode(nodeId: string): void {
    this.#flashes = [...this.#flashes, { nodeId, startTime: performance.now() }];
    this.#changed();
  }

  aiMarkActive(nodeIds: readonly string[]): void {
    for (const id of nodeIds) this.#aiActiveNodes.add(id);
    this.#changed();
  }

  /** Shows that the work on these layers is done, as far as they were marked as active. */
  aiMarkDone(nodeIds: readonly string[]): void {
    this.aiFlashDone(nodeIds.filter((id) => this.#aiActiveNodes.delete(id)));
  }

  aiFlashDone(nodeIds: readonly string[]): void {
    const startTime = performance.now();
    this.#aiDoneFlashes = [...this.#aiDoneFlashes, ...nodeIds.map((nodeId) => ({ nodeId, startTime }))];
    this.#changed();
  }

  aiClearActive(): void {
    this.#aiActiveNodes.clear();
    this.#changed();
  }

  aiClearAll(): void {
    this.#aiDoneFlashes = [];
    this.aiClearActive();
  }

  /** Draws all rings as they are now, and forgets those that are over or whose node is gone. */
  draw(context: OverlayContext): void {
    const now = performance.now();
    const { color } = selectionColors(context);
    const isStill = globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches;
    const drawAll = (flashes: readonly Flash[], duration: number, ring: (age: number) => Ring) =>
      flashes.filter(({ nodeId, startTime }) => {
        const age = now - startTime;
        return age <= duration && drawRing(context, nodeId, ring(age));
      });
    this.#flashes = drawAll(this.#flashes, 900, (age) => {
      const alpha = flashAlpha(age);
      return { color, alpha, outset: age < 200 && !isStill ? (1 - alpha) * 30 : 0 };
    });
    const pulse = isStill ? 0 : Math.sin((2 * Math.PI * now) / AI_PULSE_PERIOD);
    for (const id of this.#aiActiveNodes) drawRing(context, id, { color: AI_ACTIVE_COLOR, alpha: 0.55 + 0.25 * pulse });
    this.#aiDoneFlashes = drawAll(this.#aiDoneFlashes, 800, (age) => {
      const part = age / 800;
      return { color: AI_DONE_COLOR, alpha: part < 0.3 ? part / 0.3 : 1 - (part - 0.3) / 0.7 };
    });
  }
}

interface Flash {
  readonly nodeId: string;
  /** On the page's own clock. */
  readonly startTime: number;
}

interface Ring {
  readonly color: Color;
  readonly alpha: number;
  /** Pixels by which it is further away than usual. */
  readonly outset?: number;
}

/** It comes quickly, stays, and fades. */
function flashAlpha(age: number): number {
  if (age >= 600) return 1 - ((age - 600) / 300) ** 2;
  const part = Math.min(age / 200, 1);
  return part < 0.5 ? 2 * part ** 2 : 1 - (2 - 2 * part) ** 2 / 2;
}

/** Whether there is such a node; one on another page just doesn't show. */
function drawRing(context: OverlayContext, nodeId: string, { color, alpha, outset = 0 }: Ring): boolean {
  const { graph, state } = context;
  const node = graph.getNode(nodeId);
  if (node && graph.pageOf(nodeId) === state.currentPageId) {
    inNode(context, node, (pixel) => {
      const away = (5 + outset) * pixel;
      const box: Box = [-away, -away, node.width + away, node.height + away];
      strokeBox(context, box, color, { alpha, width: 2, radius: 4 * pixel, pixel });
    });
  }
  return node !== undefined;
}
