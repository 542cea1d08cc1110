/*
 * Builds a design in a `SceneGraph` and serializes it for the gallery to open as a file. Nodes are
 * made from the outside in, as each needs the id of its parent, which the function from `adderTo`
 * returns. The Russian names are more than decoration: `designScreens` finds layers such as
 * "Карточка 1" by them, so they must change together.
 */
import { serializeDesign } from '#design/formats';
import { type DesignNode, parseColor, SceneGraph } from '#design/scene';

/** Two screens of a shop for stickers, and a page with the components and variables of its design. */
export async function designFile() {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const add = adderTo(graph);

  for (const [k, name] of ['Витрина', 'Набор'].entries()) {
    // The screens stand at 0 and 440; at 390 wide, that leaves 50 between them.
    const screen = add('FRAME', page.id, name, { x: k * 440, width: 390, height: 640, fills: filled('#f4f1ec') });
    add('TEXT', screen, 'Заголовок', {
      x: 20,
      y: 48,
      width: 200,
      height: 40,
      text: name,
      fontSize: 32,
      fontWeight: 700,
      fills: filled('#161616'),
    });
    // Nobody has this font.
    add('TEXT', screen, 'Подпись', {
      x: 250,
      y: 62,
      width: 120,
      height: 20,
      text: '12 стикеров',
      fontFamily: 'Morkovka Text',
      fontSize: 16,
      textAlignHorizontal: 'RIGHT',
      fills: filled('#6b6b6b'),
    });
    for (const [row, color] of ['#ffcf4a', '#c0e8dc', '#ffd8b8'].entries()) {
      // The cards begin at 110, 280 and 450, and the last ends at 600, within the screen's 640.
      // Each star begins 30 lower than its card.
      const card = { x: 20, y: 110 + row * 170, width: 350, height: 150, cornerRadius: 28, fills: filled(color) };
      add('RECTANGLE', screen, `Карточка ${row + 1}`, card);
      add('ELLIPSE', screen, 'Звезда', { x: 260, y: 140 + row * 170, width: 90, height: 90, fills: filled('#ff7a59') });
    }
  }
  addComponents(graph);
  addVariables(graph);
  return Buffer.from(await serializeDesign(graph));
}

/**
 * A node takes a list of fills, here a single opaque one.
 */
const filled = (color: string) => [{ type: 'SOLID' as const, color: parseColor(color), opacity: 1, visible: true }];

/**
 * Binds the graph once, so that calls name just the node. The id returned serves as `parentId` for
 * what goes inside.
 */
const adderTo =
  (graph: SceneGraph) => (type: DesignNode['type'], parentId: string, name: string, box: Partial<DesignNode>) =>
    graph.createNode(type, parentId, { name, ...box }).id;

/** A button in two variants, and an instance of it. */
function addComponents(graph: SceneGraph): void {
  const add = adderTo(graph);
  const { id: page } = graph.addPage('Детали');
  // The property defined here has to match the variants below, which repeat "Вид" in their names
  // and in their values.
  const set = add('COMPONENT_SET', page, 'Кнопка', {
    width: 420,
    height: 96,
    cornerRadius: 12,
    componentPropertyDefinitions: [{ id: 'Вид', name: 'Вид', type: 'VARIANT', defaultValue: 'Главная' }],
  });
  // Both variants are created, but only the id of the first is kept, for the instance. They begin
  // at 20 and 220, each 180 wide, which leaves 20 on either side of the set's 420.
  const [first] = [
    ['Главная', '#161616', '#ffffff'],
    ['Тихая', '#e6e1d8', '#161616'],
  ].map(([look, ground, ink], k) => {
    const button = add('COMPONENT', set, `Вид=${look}`, {
      x: 20 + k * 200,
      y: 24,
      width: 180,
      height: 48,
      cornerRadius: 24,
      fills: filled(ground),
      componentPropertyValues: { Вид: look },
    });
    add('TEXT', button, 'Надпись', {
      x: 20,
      y: 14,
      width: 140,
      height: 20,
      text: 'Купить',
      textAlignHorizontal: 'CENTER',
      fontSize: 16,
      fontWeight: 600,
      fills: filled(ink),
    });
    return button;
  });
  graph.createInstance(first, page, { name: 'Кнопка корзины', x: 20, y: 160 });
}

function addVariables(graph: SceneGraph): void {
  const modes = [
    { modeId: 'day', name: 'День' },
    { modeId: 'night', name: 'Ночь' },
  ];
  // The collection comes first, since each variable names it by its id "shop". The four variables
  // cover a colour, a number, a text and a switch.
  graph.addCollection({ id: 'shop', name: 'Магазин', modes, defaultModeId: 'day', variableIds: [] });
  graph.createVariable('Фон витрины', 'COLOR', 'shop', parseColor('#f4f1ec'));
  graph.createVariable('Скругление карточек', 'FLOAT', 'shop', 28);
  graph.createVariable('Надпись на кнопке', 'STRING', 'shop', 'Купить');
  graph.createVariable('Скидки', 'BOOLEAN', 'shop', true);
}
