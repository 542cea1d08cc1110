import { type Effect, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';

/** A page with 10,000 layers on 100 boards: texts, shadows, boolean shapes and two photos. */
export async function canvasScene() {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const boards = Array.from({ length: 100 }, (_, k) =>
    graph.createNode('FRAME', pageId, {
      x: (k % 10) * 450,
      y: Math.floor(k / 10) * 850,
      width: 400,
      height: 800,
      fills: [solid(1, 1, 1)],
      clipsContent: true,
    }),
  );
  for (const [k, { id }] of boards.entries()) {
    for (let row = 0; row < 98; row++) {
      const place = { x: 10 + 190 * (row % 2), y: 8 * row, width: 180, height: 14 };
      if (row % 5 === 0) graph.createNode('TEXT', id, { ...place, text: `Row ${row} of board ${k}` });
      else if (row < 98 && row % 20 === 1) {
        graph.createNode('RECTANGLE', id, {
          ...place,
          cornerRadius: 4,
          fills: [solid(0.5, 0.7, 1)],
          effects: [shadow],
        });
      } else graph.createNode('RECTANGLE', id, { ...place, cornerRadius: 4, fills: [solid(row / 98, 0.5, k / 100)] });
    }
    if (k % 2) continue;
    const shape = graph.createNode('BOOLEAN_OPERATION', id, {
      x: 300,
      y: 20,
      width: 60,
      height: 60,
      fills: [solid(1, 0, 0)],
    });
    for (const x of [0, 20]) graph.createNode('ELLIPSE', shape.id, { x, width: 40, height: 40 });
  }
  for (const [k, { id }] of boards.slice(0, 2).entries()) {
    graph.images.set(`photo ${k}`, await photo(k));
    const fills = [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash: `photo ${k}` } as const];
    graph.createNode('RECTANGLE', id, { width: 400, height: 300, fills });
  }
  return { graph, pageId, boards };
}

const shadow: Effect = {
  type: 'DROP_SHADOW',
  offset: { x: 0, y: 4 },
  radius: 8,
  spread: 0,
  visible: true,
  color: { r: 0, g: 0, b: 0, a: 0.3 },
};

/** 16 megapixels. */
async function photo(seed: number): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(4000, 4000);
  const context = canvas.getContext('2d');
  for (let k = 0; context && k < 400; k++) {
    context.fillStyle = `hsl(${(k * 37 + seed * 90) % 360} 60% 50%)`;
    context.fillRect((k % 20) * 200, Math.floor(k / 20) * 200, 200, 200);
  }
  const blob = await canvas.convertToBlob({ type: 'image/jpeg' });
  return new Uint8Array(await blob.arrayBuffer());
}
