import type { DesignNode, SceneGraph } from '#design/scene';

/**
 * Brings layers into the order of `expected` where the two `versions` of `base` leave that open: what one device has put somewhere may lie above or below
 * what the other one has put there, and what both have put past the same layer lies as the first one has it.
 */
export function takeFreeOrder(graph: SceneGraph, expected: SceneGraph, base: SceneGraph, versions: SceneGraph[]): void {
  const [before, ...homes] = [base, ...versions].map(homesOf);
  const orders = [base, ...versions].map(ordersOf);
  const moved = orders.slice(1).map((now) => movedAmongOthers(orders[0], now));
  const isPut = (id: string, k: number) =>
    (homes[k].has(id) && homes[k].get(id) !== before.get(id)) || moved[k].has(id);
  const isFree = (one: string, other: string) => [0, 1].some((k) => isPut(one, k) && isPut(other, 1 - k));
  const known = new Map(Array.from(graph.getAllNodes(), ({ id, source }) => [source.id, id]));
  for (const { id, source } of expected.getAllNodes()) {
    const home = source.id === null ? undefined : known.get(source.id);
    if (home === undefined) continue;
    const [wanted, now] = [expected.getChildren(id), graph.getChildren(home)].map((layers) =>
      layers.map((layer) => layer.source.id ?? ''),
    );
    const [old, own, others] = orders.map((each) => each.get(source.id ?? '') ?? []);
    const isPassing = (one: string) => old.some((each) => isTurnedByBoth([old, own, others], one, each));
    const isOwn = (one: string, other: string) =>
      own.indexOf(one) < own.indexOf(other) && (isPassing(one) || isPassing(other));
    const isOpen = now.every((one, k) =>
      now
        .slice(k + 1)
        .every((other) => wanted.indexOf(one) < wanted.indexOf(other) || isFree(one, other) || isOwn(one, other)),
    );
    if (!isOpen || wanted.length !== now.length || wanted.some((each) => !now.includes(each))) continue;
    for (const [place, each] of wanted.entries()) graph.reorderChild(known.get(each) ?? '', home, place);
  }
}

/**
 * Gives layers that one of the two `versions` has freed from an auto layout, and the other one has taken out of it, the part in it that they have in
 * `expected`: that tells only how they will lie in the next one.
 */
export function takeFormerPart(
  graph: SceneGraph,
  expected: SceneGraph,
  base: SceneGraph,
  versions: SceneGraph[],
): void {
  const [start, wanted, ...sides] = [base, expected, ...versions].map(
    (each) => new Map(Array.from(each.getAllNodes(), (layer) => [layer.source.id, layer])),
  );
  const isInLayout = (each: SceneGraph, layer: DesignNode) => (each.parentOf(layer)?.layoutMode ?? 'NONE') !== 'NONE';
  for (const layer of graph.getAllNodes()) {
    const { id } = layer.source;
    const [before, after] = [start, wanted].map((layers) => layers.get(id));
    if (id === null || !before || !after || !isInLayout(base, before)) continue;
    const isOpen = sides.some((layers, k) => {
      const taken = sides[1 - k].get(id);
      const isFreed = layers.get(id)?.layoutPositioning !== before.layoutPositioning;
      return isFreed && taken !== undefined && !isInLayout(versions[1 - k], taken);
    });
    if (isOpen && !isInLayout(graph, layer) && !isInLayout(expected, after))
      graph.updateNode(layer.id, { layoutPositioning: after.layoutPositioning });
  }
}

/** The layers that have passed others within the same one. Of two that have changed sides, that is the one that did so with more. */
function movedAmongOthers(before: Orders, now: Orders): ReadonlySet<string> {
  const moved = [...before].flatMap(([home, old]) => {
    const order = now.get(home) ?? [];
    const stayed = old.filter((id) => order.includes(id));
    const passed = new Map(
      stayed.map((id, place) => {
        const isAfter = (other: string) => order.indexOf(other) > order.indexOf(id);
        return [id, stayed.filter((other, k) => other !== id && k > place !== isAfter(other))];
      }),
    );
    const count = (id: string) => passed.get(id)?.length ?? 0;
    return stayed.filter((id) => passed.get(id)?.some((other) => count(id) >= count(other)));
  });
  return new Set(moved);
}

function isTurnedByBoth(orders: readonly (readonly string[])[], one: string, other: string): boolean {
  if (!orders.every((order) => order.includes(one) && order.includes(other))) return false;
  const [before, ...now] = orders.map((order) => order.indexOf(one) < order.indexOf(other));
  return now.every((each) => each !== before);
}

/**
 * Whether both `versions` have moved the same layer elsewhere, and it lies where the first one has put it, though that would have left it where it was after
 * the other one: a selection goes along with what holds it.
 */
export function isMovedByBoth(graph: SceneGraph, expected: SceneGraph, base: SceneGraph, versions: SceneGraph[]) {
  const [now, wanted, before, own, other] = [graph, expected, base, ...versions].map(homesOf);
  return [...before].some(([id, home]) => {
    const homes = [home, own.get(id), other.get(id)];
    return new Set(homes).size === 3 && now.get(id) === homes[1] && wanted.get(id) === homes[2];
  });
}

/** Whether both `versions` have moved the same layer one way. It lies where one of them has put it, and not as far away as both together. */
export function isPushedByBoth(base: SceneGraph, versions: SceneGraph[]): boolean {
  const [before, ...now] = [base, ...versions].map(freePlacesOf);
  const isPushed = (way: number, old: readonly number[], place = old) => Math.abs(place[way] - old[way]) > 0.01;
  return [...before].some(([id, old]) =>
    [0, 1].some((way) => now.every((places) => isPushed(way, old, places.get(id)))),
  );
}

/** Whether both `versions` have made something around the same layer, such as a group. That is one, and no group in another. */
export function isWrappedByBoth(base: SceneGraph, versions: SceneGraph[]): boolean {
  const [before, ...homes] = [base, ...versions].map(homesOf);
  return [...before.keys()].some((id) => homes.every((now) => now.has(id) && !before.has(now.get(id) ?? id)));
}

/** Whether both `versions` have put the same layers in the same other order. Whoever takes that back takes it back for both. */
export function isReorderedByBoth(base: SceneGraph, versions: SceneGraph[]): boolean {
  const [before, own, other] = [base, ...versions].map(ordersOf);
  return [...before].some(([id, order]) => {
    const orders = [order, own.get(id) ?? [], other.get(id) ?? []];
    const [first, ...others] = orders.map((each) =>
      each.filter((layer) => orders.every((all) => all.includes(layer))).join(),
    );
    return others[0] === others[1] && others[0] !== first;
  });
}

/** Whether both `versions` have taken away what an instance showed, one of them in its component. Whoever takes that back takes it back for both. */
export function isHiddenByBoth(base: SceneGraph, versions: SceneGraph[]): boolean {
  const [before, ...now] = [base, ...versions].map(countShown);
  return [...before].some(([path, count]) => now.every((counts) => (counts.get(path) ?? 0) < count));
}

/** How many layers instances show, by the names of all that hold them. */
function countShown(graph: SceneGraph): ReadonlyMap<string, number> {
  const counts = new Map<string, number>();
  const pathOf = (layer: DesignNode | undefined): string =>
    layer ? `${pathOf(graph.parentOf(layer))}/${layer.name}` : '';
  for (const layer of graph.getAllNodes())
    if (layer.source.id === null) counts.set(pathOf(layer), (counts.get(pathOf(layer)) ?? 0) + 1);
  return counts;
}

type Orders = ReadonlyMap<string, readonly string[]>;

const ordersOf = (graph: SceneGraph): Orders =>
  new Map(
    Array.from(graph.getAllNodes(), ({ id, source }) => [
      source.id ?? '',
      graph.getChildren(id).map((layer) => layer.source.id ?? ''),
    ]),
  );

/** Of the layers that no layout places. */
const freePlacesOf = (graph: SceneGraph) =>
  new Map(
    Array.from(graph.getAllNodes()).flatMap((layer): [string, readonly number[]][] => {
      const isFree = layer.source.id !== null && graph.parentOf(layer)?.layoutMode === 'NONE';
      return isFree ? [[layer.source.id ?? '', [layer.x, layer.y]]] : [];
    }),
  );

/** By the names that layers have in every file. */
const homesOf = (graph: SceneGraph) =>
  new Map(Array.from(graph.getAllNodes(), (layer) => [layer.source.id ?? '', graph.parentOf(layer)?.source.id]));
