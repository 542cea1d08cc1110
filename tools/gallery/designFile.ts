import { serializeDesign } from '#design/formats';
import { type DesignNode, parseColor, SceneGraph } from '#design/scene';

/** Two screens of a shop for stickers. */
export async function designFile() {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const filled = (color: string) => [{ type: 'SOLID' as const, color: parseColor(color), opacity: 1, visible: true }];
  const add = (type: DesignNode['type'], parentId: string, name: string, box: Partial<DesignNode>) =>
    graph.createNode(type, parentId, { name, ...box }).id;

  for (const [k, name] of ['Витрина', 'Набор'].entries()) {
    const screen = add('FRAME', page.id, name, { x: k * 440, width: 390, height: 640, fills: filled('#f4f1ec') });
    add('TEXT', screen, 'Заголовок', {
      ...{ x: 20, y: 48, width: 200, height: 40, text: name },
      ...{ fontSize: 32, fontWeight: 700, fills: filled('#161616') },
    });
    for (const [row, color] of ['#ffcf4a', '#c0e8dc', '#ffd8b8'].entries()) {
      const card = { x: 20, y: 110 + row * 170, width: 350, height: 150, cornerRadius: 28, fills: filled(color) };
      add('RECTANGLE', screen, `Карточка ${row + 1}`, card);
      add('ELLIPSE', screen, 'Звезда', { x: 260, y: 140 + row * 170, width: 90, height: 90, fills: filled('#ff7a59') });
    }
  }
  return Buffer.from(await serializeDesign(graph));
}
