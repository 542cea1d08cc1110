import { guidToString, referenceToString } from '../identifiers/figGuid';
import type { SourceIndex } from '../records/SourceIndex';
import type { NodeChange } from '../schema/FigRecords';

export interface RecordMatch {
  readonly record: NodeChange;
  /** The child under which it lies, or which it is. */
  readonly top: NodeChange;
}

/** Names the frame whose children a slot shows in the place of its own. */
export type SlotContents = (slot: NodeChange) => string | undefined;

/** The records below another one that an override can mean by an id. Layers inside nested instances have paths of their own. */
export function findRecordsBelow(
  index: SourceIndex,
  parentId: string,
  id: string,
  contentOf?: SlotContents,
): readonly RecordMatch[] {
  return (index.children.get(parentId) ?? []).flatMap((child): readonly RecordMatch[] => {
    const childId = child.guid && guidToString(child.guid);
    if (childId === undefined) return [];
    if (childId === id || referenceToString(child.overrideKey) === id) return [{ record: child, top: child }];
    if (referenceToString(child.symbolData?.symbolID)) return [];
    const contentId = contentOf?.(child);
    // The content follows none of the properties that say which it is.
    const below = findRecordsBelow(index, contentId ?? childId, id, contentId === undefined ? contentOf : undefined);
    return below.map(({ record }) => ({ record, top: child }));
  });
}

/** The ids by which overrides name a component. */
export function componentAliases({ sources }: SourceIndex, componentId: string | undefined): readonly string[] {
  if (componentId === undefined) return [];
  const overrideKey = referenceToString(sources.get(componentId)?.overrideKey);
  return overrideKey ? [componentId, overrideKey] : [componentId];
}

/** Whether a path starts at a layer of the component. Where it leads from there, other components may have come in. */
export function startsIn(index: SourceIndex, componentId: string, path: readonly string[]): boolean {
  const [first] = componentAliases(index, componentId).includes(path[0]) ? path.slice(1) : path;
  return first === undefined || findRecordsBelow(index, mainComponentOf(index, componentId), first).length === 1;
}

/** The component in the end, where one was made from an instance. */
export function mainComponentOf({ sources }: SourceIndex, componentId: string): string {
  const visited = new Set<string>();
  let id = componentId;
  for (;;) {
    const record = sources.get(id);
    const next = record?.type === 'INSTANCE' ? referenceToString(record.symbolData?.symbolID) : undefined;
    if (next === undefined || visited.has(next)) return id;
    visited.add(id);
    id = next;
  }
}
