/*
 * Draws shader paints to images that are stored in the graph, and redraws them when the preset or
 * the size changes. Edits put layer ids into `pending`, and after a pause `settleShaderFrames`
 * draws what is stale; `drawPageShaderFrames` does the same for a whole page at once. Both go
 * through one queue, so drawings never overlap. `drawn` remembers what each image shows, which
 * keeps the update made by a finished drawing from causing another.
 */
import { isDeepEqual } from '#basics';
import type { ShaderRasterizer } from '#design/render';
import {
  type DesignNode,
  findShaderForPaint,
  getShaderEntries,
  isShaderFrameCurrent,
  type ShaderEntry,
  type ShaderPreset,
  type Size,
  setShaderEntries,
  shaderFrameSize,
  shaderPresetDigest,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { storeIfFits } from '../guards/storeIfFits';
import type { PageOptions } from '../pages/createPages';

/** Keeps a still picture of each shader paint, which shows wherever shaders don't run. Without a rasterizer all stay as they are. */
export function createShaderFrames(context: EditorContext) {
  const { events, requestRender } = context;
  let rasterizer: ShaderRasterizer | null = null;
  /** What was drawn here last, by image. */
  const drawn = new Map<string, string>();
  // A set, so many edits of one layer within a pause lead to one visit.
  const pending = new Set<string>();
  let pause: ReturnType<typeof setTimeout> | undefined;
  let running: Promise<void> = Promise.resolve();

  // Sizes are rounded: a height going from 40 to 40.2 keeps its key and its picture.
  const keyOf = (preset: ShaderPreset, { width, height }: Size) =>
    JSON.stringify([preset, Math.round(width), Math.round(height)]);

  function staleEntries(node: DesignNode): ShaderEntry[] {
    const entries = paintsOf(node).flatMap((paint) => findShaderForPaint(node, paint) ?? []);
    return entries.filter((entry) => {
      // What was drawn here is judged by its key alone. Only for other images do the frame noted
      // in the layer and the presence of the image count.
      const key = drawn.get(entry.image);
      if (key !== undefined) return key !== keyOf(entry.preset, node);
      return !isShaderFrameCurrent(entry, node) || !context.graph.images.has(entry.image);
    });
  }

  async function draw(nodeId: string, { image, preset }: ShaderEntry): Promise<void> {
    const { graph } = context;
    const node = graph.getNode(nodeId);
    if (!node || !rasterizer) return;
    const { width, height } = node;
    const size = shaderFrameSize({ width, height });
    try {
      // Where many shaders have filled the design, further pictures are smaller.
      for (const share of [1, 1 / 2, 1 / 4, 1 / 8]) {
        // The rasterizer can be taken away while an earlier picture is awaited; no bytes then end
        // the drawing.
        const bytes = await rasterizer?.render(preset, shareOf(size, share));
        const entry = getShaderEntries(node).find((each) => each.image === image);
        // While the picture was drawn, the graph may have been replaced, the layer removed or the
        // preset changed. Such a picture is dropped.
        const isWanted =
          context.graph === graph && graph.getNode(nodeId) === node && isDeepEqual(entry?.preset, preset);
        if (!bytes || !entry || !isWanted) return;
        // A picture that doesn't fit is tried again smaller: 1000 pixels wide, then 500, 250 and
        // 125. If none fits, the entry stays as it was.
        if (!storeIfFits(graph, image, bytes)) continue;
        // Noted before the update below, whose event can schedule this layer again; the matching
        // key then shows that nothing is stale. It holds the size read before drawing, so a resize
        // in the meantime still counts.
        drawn.set(image, keyOf(preset, { width, height }));
        const frame = { width, height, preset: shaderPresetDigest(preset) };
        graph.updateNode(nodeId, { pluginData: setShaderEntries(node, paintsOf(node), [{ ...entry, frame }]) });
        requestRender();
        return;
      }
    } catch (failure) {
      // Caught here, so that one failing shader doesn't keep the others from being drawn.
      console.warn('Could not draw a shader frame', failure);
    }
  }

  /** One after the other, whoever asks. */
  function queue(work: () => Promise<void>): Promise<void> {
    const job = running.then(work);
    running = job.catch(() => {}); // whoever waits for it hears of its failure
    return job;
  }

  function settleShaderFrames(): Promise<void> {
    clearTimeout(pause);
    return queue(async () => {
      for (const id of pending) {
        // Taken out before drawing: an edit during the drawing adds the id again, and this same
        // loop comes to it once more.
        pending.delete(id);
        const node = context.graph.getNode(id);
        for (const entry of node ? staleEntries(node) : []) await draw(id, entry);
      }
    });
  }

  function schedule(node: DesignNode | undefined): void {
    if (!rasterizer || !node || !getShaderEntries(node).length) return;
    pending.add(node.id);
    clearTimeout(pause);
    // Each further edit starts the 150 milliseconds anew.
    pause = setTimeout(settleShaderFrames, 150);
  }

  events.on('node:created', schedule);
  events.on('node:updated', (id, changes) => {
    if (shownFields.some((field) => field in changes)) schedule(context.graph.getNode(id));
  });
  // Both speak of images and layers of the graph that has gone.
  events.on('graph:replaced', () => {
    drawn.clear();
    pending.clear();
  });

  async function drawPageShaderFrames(pageId: string, { signal, onProgress }: PageOptions = {}): Promise<void> {
    if (!rasterizer) return;
    const stale = context.graph
      .flattenTree(pageId)
      .flatMap(({ node }) => staleEntries(node).map((entry) => ({ id: node.id, entry })));
    const tell = (completed: number) =>
      onProgress?.({ phase: 'drawing-shaders', detail: '', completed, total: stale.length });
    if (!stale.length) return;
    tell(0);
    await queue(async () => {
      for (const [k, { id, entry }] of stale.entries()) {
        // Asked before, so that no drawing starts after an abort, and again afterwards, so that no
        // progress is told. The throw rejects this job only; the queue goes on.
        signal?.throwIfAborted();
        await draw(id, entry);
        signal?.throwIfAborted();
        tell(k + 1);
      }
    });
  }

  return {
    setShaderRasterizer(next: ShaderRasterizer | null): void {
      // The former rasterizer is destroyed here, unless the same one is set again.
      if (next !== rasterizer) rasterizer?.destroy();
      rasterizer = next;
      // The page was there before the canvas, which brings the rasterizer.
      if (next) drawPageShaderFrames(context.state.currentPageId);
    },
    hasShaderRasterizer: () => rasterizer !== null,
    /** Doesn't wait for a pause in the edits. */
    settleShaderFrames,
    drawPageShaderFrames,
  };
}

const shownFields = ['fills', 'strokes', 'pluginData', 'width', 'height'];

function shareOf({ width, height }: Size, share: number): Size {
  // Rounded up, so that a small side never becomes 0: an eighth of 3 gives 1.
  return { width: Math.ceil(width * share), height: Math.ceil(height * share) };
}

function paintsOf({ fills, strokes }: DesignNode) {
  return [...fills, ...strokes];
}
