/*
 * Builds a small design from a seed and can put into words what is in it. One source of chance
 * passes through all the helpers: layers are added one by one, each draws its place and look, and
 * those that hold others add theirs in the same way. The finished graph is then read back by the
 * description, which compares each layer with the defaults of its type.
 */
import { computeGroupFit } from '#design/formats';
import {
  createDesignNode,
  type DesignNode,
  type DesignNodeType,
  type Effect,
  type Paint,
  SceneGraph,
  type Stroke,
  type VectorNetwork,
} from '#design/scene';
import { solid } from '#design/scene/testing';
import { type Chance, createChance } from '#platform/testing';

/** A little frame with one or two layers of any look: every kind of shape, corner, fill, stroke, effect, text and mask. */
export function createRandomLook(seed: number): { graph: SceneGraph; frameId: string } {
  // A seed stands for its design only while the draws keep their order. One more, one fewer or one
  // moved shifts what the later ones get, and the seeds listed in tests then mean other designs.
  const chance = createChance(seed);
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const { id } = graph.createNode('FRAME', page.id, {
    width: 160,
    height: 120,
    fills: [solid(1, 0.9, 0.5)],
    clipsContent: chance.is(0.5),
  });
  // Counting down asks for the number of layers just once; as the loop's condition it would be
  // drawn anew on each round.
  for (let k = chance.whole(1, 2); k > 0; k--) addLayer(graph, id, chance, 0);
  // A group is as large as what it holds.
  computeGroupFit(graph, [...graph.nodes.keys()]);
  return { graph, frameId: id };
}

/**
 * Adds one layer and, if it is of a kind that holds others, two more within it. Layers at depth 0
 * and 1 may hold others and those at depth 2 can't, which ends the recursion.
 */
function addLayer(graph: SceneGraph, parentId: string, chance: Chance, depth: number): void {
  const holds = depth < 2 && chance.is(0.25);
  const type = holds ? chance.pick(['FRAME', 'GROUP', 'BOOLEAN_OPERATION'] as const) : chance.pick(shapes);
  // Before it is turned, a layer right in the frame stays within its 160 × 120: at most 60 + 90 =
  // 150 across and 40 + 70 = 110 down. Strokes and effects can still reach over the edge.
  const place = {
    x: chance.whole(5, 60),
    y: chance.whole(5, 40),
    width: chance.whole(20, 90),
    height: type === 'LINE' ? 0 : chance.whole(20, 70),
    ...(chance.is(0.25) && { rotation: chance.pick([15, 45, 90, -30, 180]) }),
    ...(chance.is(0.1) && { flipX: true }),
  };
  // Later entries win over earlier ones, so ellipses and vectors lose the corner radius that was
  // drawn above. A group has no paint of its own, and a line has no fill but always one stroke,
  // without which nothing of it would show. Values that are repeated in a choice come up more
  // often.
  const look: Partial<DesignNode> = {
    fills:
      type === 'GROUP' || type === 'LINE' || (type !== 'TEXT' && chance.is(0.1))
        ? []
        : list(chance, [1, 1, 1, 2], () => paint(chance)),
    strokes:
      type === 'GROUP' || (type === 'TEXT' && chance.is(0.8))
        ? []
        : list(chance, type === 'LINE' ? [1] : [0, 0, 1, 1, 2], () => stroke(chance)),
    effects: type !== 'BOOLEAN_OPERATION' && chance.is(0.3) ? list(chance, [1, 1, 2], () => effect(chance, type)) : [],
    ...(chance.is(0.15) && { opacity: 0.5 }),
    ...(chance.is(0.1) && { blendMode: chance.pick(['MULTIPLY', 'SCREEN', 'OVERLAY'] as const) }),
    strokeCap: chance.pick(['NONE', 'NONE', 'ROUND', 'SQUARE', 'ARROW_LINES'] as const),
    strokeJoin: chance.pick(['MITER', 'MITER', 'ROUND', 'BEVEL'] as const),
    cornerRadius: chance.pick([0, 0, 6, 14, 100]),
    ...(chance.is(0.2) && {
      independentCorners: true,
      topLeftRadius: chance.whole(0, 30),
      topRightRadius: chance.whole(0, 30),
      bottomRightRadius: chance.whole(0, 30),
      bottomLeftRadius: chance.whole(0, 30),
    }),
    ...(chance.is(0.15) && { cornerSmoothing: 0.6 }),
    ...(type === 'ELLIPSE' && {
      cornerRadius: 0,
      ...(chance.is(0.4) && {
        arcData: {
          startingAngle: chance.whole(0, 3),
          endingAngle: chance.whole(4, 6),
          innerRadius: chance.pick([0, 0.5]),
        },
      }),
    }),
    ...(type === 'VECTOR' && { vectorNetwork: network(chance, place.width, place.height), cornerRadius: 0 }),
    ...(type === 'TEXT' && text(chance)),
    ...(type === 'FRAME' && { clipsContent: chance.is(0.5) }),
    ...(type === 'BOOLEAN_OPERATION' && {
      booleanOperation: chance.pick(['UNION', 'SUBTRACT', 'INTERSECT', 'EXCLUDE'] as const),
    }),
  };
  const node = graph.createNode(type, parentId, { ...place, ...look });
  if (!holds) return;
  const isMasked = type !== 'BOOLEAN_OPERATION' && chance.is(0.4);
  // The shapes of a boolean operation get depth 2 at once, so they are plain shapes and hold
  // nothing, however high the operation lies.
  for (let k = 0; k < 2; k++) addLayer(graph, node.id, chance, type === 'BOOLEAN_OPERATION' ? 2 : depth + 1);
  const [first] = graph.getChildren(node.id);
  // Only one of the two children becomes the mask, which leaves the other as something to be
  // masked.
  if (isMasked)
    graph.updateNode(first.id, { isMask: true, maskType: chance.pick(['ALPHA', 'VECTOR', 'LUMINANCE'] as const) });
}

const shapes = ['RECTANGLE', 'RECTANGLE', 'ELLIPSE', 'POLYGON', 'STAR', 'LINE', 'VECTOR', 'TEXT'] as const;

/**
 * The length is drawn before the items, and each item is made by a call of its own, so two fills
 * of a layer can differ.
 */
function list<Item>(chance: Chance, lengths: readonly number[], make: () => Item): Item[] {
  return Array.from({ length: chance.pick(lengths) }, make);
}

/**
 * Quarters from 0 to 1: a draw of 3 gives 0.75.
 */
const share = (chance: Chance) => chance.whole(0, 4) / 4;

function paint(chance: Chance): Paint {
  // Drawn for gradients as well, which keep its opacity and replace its type.
  const plain = { ...solid(share(chance), share(chance), share(chance)), opacity: chance.pick([1, 1, 0.5]) };
  if (chance.is(0.7)) return plain;
  const [m00, m01] = chance.pick([
    [1, 0],
    [0, 1],
    [0.7, 0.7],
  ] as const);
  // The shifts keep the middle of the box where it is, whichever way the gradient turns. With m00
  // = 0 and m01 = 1 they are 0 and 1, and (0.5, 0.5) maps to 0.5 + 0 across and -0.5 + 1 down,
  // which is (0.5, 0.5) again.
  return {
    ...plain,
    type: chance.pick(['GRADIENT_LINEAR', 'GRADIENT_RADIAL', 'GRADIENT_ANGULAR', 'GRADIENT_DIAMOND'] as const),
    gradientTransform: { m00, m01, m02: (1 - m00 - m01) / 2, m10: -m01, m11: m00, m12: (1 + m01 - m00) / 2 },
    gradientStops: [0, chance.pick([0.5, 1])].map((position) => ({
      color: { ...solid(share(chance), share(chance), share(chance)).color, a: chance.pick([1, 1, 0.3]) },
      position,
    })),
  };
}

function stroke(chance: Chance): Stroke {
  return {
    ...paint(chance),
    weight: chance.pick([1, 3, 8]),
    align: chance.pick(['INSIDE', 'CENTER', 'OUTSIDE'] as const),
    ...(chance.is(0.25) && { dashPattern: chance.pick([[8, 6], [12], [4, 6, 10, 6]]) }),
  };
}

function effect(chance: Chance, type: DesignNodeType): Effect {
  // Texts get no background blur; their share of the choice goes to the layer blur.
  const glass = type === 'TEXT' ? 'LAYER_BLUR' : 'BACKGROUND_BLUR';
  return {
    type: chance.pick(['DROP_SHADOW', 'DROP_SHADOW', 'INNER_SHADOW', 'LAYER_BLUR', glass] as const),
    color: { ...solid(0, 0, share(chance)).color, a: chance.pick([0.3, 0.8]) },
    offset: { x: chance.whole(-6, 6), y: chance.whole(-6, 6) },
    radius: chance.pick([0, 4, 10]),
    spread: chance.pick([0, 0, 3, -2]),
    visible: true,
    ...(chance.is(0.2) && { showShadowBehindNode: false }),
  };
}

/**
 * The red run covers the second to the fourth character, which even the shortest of these texts
 * has; in the one with two lines it takes in the line break. In capitals "straße" grows by a
 * letter, to "STRASSE".
 */
function text(chance: Chance): Partial<DesignNode> {
  return {
    text: chance.pick(['Йогурт', 'одно слово за другим', 'Раз\nдва три', 'straße 12']),
    fontSize: chance.pick([12, 17, 24]),
    textAutoResize: chance.pick(['NONE', 'HEIGHT'] as const),
    textAlignHorizontal: chance.pick(['LEFT', 'CENTER', 'RIGHT', 'JUSTIFIED'] as const),
    textAlignVertical: chance.pick(['TOP', 'CENTER'] as const),
    textDecoration: chance.pick(['NONE', 'NONE', 'UNDERLINE', 'STRIKETHROUGH'] as const),
    textCase: chance.pick(['ORIGINAL', 'ORIGINAL', 'UPPER'] as const),
    ...(chance.is(0.2) && { lineHeight: 30 }),
    ...(chance.is(0.2) && { letterSpacing: 2 }),
    ...(chance.is(0.3) && { styleRuns: [{ start: 1, length: 3, style: { fills: [solid(1, 0, 0)], fontSize: 20 } }] }),
  };
}

/** A triangle, open or closed, with a curve. */
function network(chance: Chance, width: number, height: number): VectorNetwork {
  const none = { x: 0, y: 0 };
  const isClosed = chance.is(0.6);
  const join = (start: number, end: number, tangent = none) => ({
    start,
    end,
    tangentStart: tangent,
    tangentEnd: none,
  });
  // The third side and the region come together: without that side the outline stays open and has
  // nothing to fill. The curve is at the lower left corner, where the first side sets out straight
  // up.
  return {
    vertices: [
      { x: 0, y: height },
      { x: width / 2, y: 0 },
      { x: width, y: height },
    ],
    segments: [join(0, 1, { x: 0, y: -height / 2 }), join(1, 2), ...(isClosed ? [join(2, 0)] : [])],
    regions: isClosed ? [{ windingRule: 'NONZERO', loops: [[0, 1, 2]] }] : [],
  };
}

/** What a layer has besides the defaults, for a look at what differs. */
export function describeLook(graph: SceneGraph, id: string, depth = 0): string {
  return graph
    .getChildren(id)
    .map((node) => {
      const usual = createDesignNode(() => '', node.type);
      // Compared as JSON, since lists and objects of two nodes are never identical, even with the
      // same content.
      const own = Object.entries(node).filter(
        ([field, value]) =>
          !['id', 'parentId', 'childIds', 'source', 'name', 'type', 'strokeAlign'].includes(field) &&
          JSON.stringify(value) !== JSON.stringify(Reflect.get(usual, field)),
      );
      const said = own.map(([field, value]) => `${field}=${JSON.stringify(value, shorten)}`).join(' ');
      // Each level is indented by two more spaces. The layer that was asked for isn't described
      // itself, only what lies in it.
      return `${'  '.repeat(depth)}${node.type} ${said}\n${describeLook(graph, node.id, depth + 1)}`;
    })
    .join('');
}

/**
 * Called by JSON.stringify for each value. A colour becomes one string such as 1/0/0.5/1, and
 * fields for which it returns undefined are left out of their object.
 */
function shorten(name: string, value: unknown): unknown {
  if (name === 'color' && value && typeof value === 'object') return Object.values(value).join('/');
  return name === 'visible' || value === 'NORMAL' ? undefined : value;
}
