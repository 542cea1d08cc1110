/*
 * Grows a design from a seed, for tests that need many odd nestings. Components come first, each
 * filled with layers and offering some of them as properties; then instances go on the page, and a
 * run of random changes hits layers at any depth, those within components too. Every choice comes
 * from the one `chance` handed through the functions, so an added, dropped or moved draw changes
 * what a seed gives from there on.
 */
import {
  type DesignNode,
  getComponentPropertyDefinitions,
  layersBelow,
  markInstanceOverrides,
  type NodeChanges,
  type Paint,
  SceneGraph,
  setInstancePropertyValue,
} from '#design/scene';
import { solid } from '#design/scene/testing';
import { type Chance, createChance } from '#platform/testing';

/** Components full of instances of each other, with other components and fields chosen for these at any depth. */
export function createRandomDesign(seed: number): SceneGraph {
  const chance = createChance(seed);
  let count = 0;
  // Counted ids don't depend on the run, so a failing seed can be repeated with the same ones.
  const graph = new SceneGraph(() => `1:${++count}`);
  const [page] = graph.getPages();
  const components: DesignNode[] = [];
  // The limit is drawn again before each pass, and taking it out of the loop would give every seed
  // another design.
  for (let k = 0; k < chance.whole(3, 6); k++) {
    const size = { width: chance.whole(1, 9) * 10, height: chance.whole(1, 9) * 10 };
    const component = graph.createNode('COMPONENT', page.id, { name: `Component ${k}`, x: 200 * k, ...size });
    fill(graph, component, components, chance);
    offerProperties(graph, component, chance);
    // Added only once it is filled, so while they are built components hold instances of earlier
    // ones alone, and none holds itself.
    components.push(component);
  }
  for (let k = 0; k < 3; k++) graph.createInstance(chance.pick(components).id, page.id, { y: 100 * (k + 1) });
  for (let k = 0; k < chance.whole(2, 12); k++) {
    // Listed anew at each step, as a swap or a sync before it may have changed which layers there
    // are.
    act(graph, chance.pick(layersWithin(graph, page.id)), components, chance);
    if (chance.is(0.5)) syncAll(graph);
  }
  // Changes since the last sync in the loop may still wait, as about half of the steps go without
  // one.
  syncAll(graph);
  return graph;
}

/** Brings all that was changed in components to their instances, through each component that has some of the others in it. */
function syncAll(graph: SceneGraph): void {
  const components = [...graph.getAllNodes()].filter(({ type }) => type === 'COMPONENT').map(({ id }) => id);
  // One pass may bring a change only one component further, and a chain of nested ones is no
  // longer than their number.
  for (const _ of components) graph.syncInstancesTogether(components);
}

function fill(graph: SceneGraph, parent: DesignNode, components: readonly DesignNode[], chance: Chance): void {
  for (let k = 0; k < chance.whole(1, 4); k++) {
    const place = { x: chance.whole(0, 50), y: chance.whole(0, 50) };
    // The first component finds no others, and the length is asked first so that nothing is picked
    // from an empty list. Later ones get about 50% instances, 15% frames (0.3 of the rest) and 35%
    // plain layers.
    if (components.length && chance.is(0.5)) graph.createInstance(chance.pick(components).id, parent.id, place);
    else if (chance.is(0.3)) fill(graph, graph.createNode('FRAME', parent.id, place), components, chance);
    else graph.createNode(chance.pick(['RECTANGLE', 'TEXT']), parent.id, { ...place, text: 'Text', fills: [paint(0)] });
  }
}

/** Lets instances choose what some layers say, whether they show, and which components they show. */
function offerProperties(graph: SceneGraph, component: DesignNode, chance: Chance): void {
  for (const { id, type, text, visible, componentId } of layersBelow(graph, component.id)) {
    if (chance.is(0.6)) continue;
    const offers = [
      { type: 'BOOLEAN', field: 'VISIBLE', defaultValue: String(visible) } as const,
      ...(type === 'TEXT' ? [{ type: 'TEXT', field: 'TEXT', defaultValue: text } as const] : []),
      ...(componentId ? [{ type: 'INSTANCE_SWAP', field: 'INSTANCE_SWAP', defaultValue: componentId } as const] : []),
    ];
    // The field belongs to the layer's reference, not to the definition, so it is split off here.
    const { field, ...definition } = chance.pick(offers);
    const { componentPropertyDefinitions } = component;
    // A layer 1:7 gives the property 91:7, so one offer for each layer keeps these apart.
    const propertyId = `9${id}`; // of a form that files keep
    graph.updateNode(component.id, {
      componentPropertyDefinitions: [
        ...componentPropertyDefinitions,
        { id: propertyId, name: propertyId, ...definition },
      ],
    });
    graph.updateNode(id, { componentPropertyReferences: [{ propertyId, field }] });
  }
}

function layersWithin(graph: SceneGraph, id: string): readonly DesignNode[] {
  return graph.getChildren(id).flatMap((child) => [child, ...layersWithin(graph, child.id)]);
}

function act(graph: SceneGraph, layer: DesignNode, components: readonly DesignNode[], chance: Chance): void {
  if (layer.type === 'INSTANCE' && chance.is(0.6)) {
    graph.swapInstanceComponent(layer.id, chance.pick(components).id);
    return;
  }
  const properties = getComponentPropertyDefinitions(graph, layer);
  if (properties.length && chance.is(0.5)) {
    const property = chance.pick(properties);
    const values = {
      BOOLEAN: 'false',
      TEXT: 'Chosen',
      INSTANCE_SWAP: chance.pick(components).id,
      SLOT: '',
      VARIANT: '',
    };
    setInstancePropertyValue(graph, layer.id, property, values[property.type]);
    return;
  }
  const changes: NodeChanges = chance.pick([
    { opacity: 0.5 },
    { fills: [paint(1)] },
    { visible: false },
    ...(layer.type === 'TEXT' ? [{ text: 'Other' }] : []),
  ]);
  graph.updateNode(layer.id, changes);
  // The keys are just the fields set above, so `{ opacity: 0.5 }` marks opacity alone.
  markInstanceOverrides(graph, layer.id, Object.keys(changes));
}

/** Written as files have it. */
function paint(red: number): Paint {
  return { ...solid(red, 0, 0), blendMode: 'NORMAL' };
}
