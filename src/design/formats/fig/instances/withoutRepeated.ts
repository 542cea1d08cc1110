import { isDeepEqual } from '#basics';
import type { NodeChange } from '../schema/FigRecords';

/** The record of an instance without what it merely repeats from its component. Of lists with several things each counts for itself. */
export function withoutRepeated(record: NodeChange, component: NodeChange): NodeChange {
  const own = Object.entries(record).filter(
    ([field, value]) => placeFields.has(field) || !isDeepEqual(value, Reflect.get(component, field)),
  );
  const { variableConsumptionMap, parameterConsumptionMap, pluginData }: NodeChange = Object.fromEntries(own);
  return {
    ...Object.fromEntries(own),
    ...(variableConsumptionMap && {
      variableConsumptionMap: ownEntries(variableConsumptionMap, component.variableConsumptionMap),
    }),
    ...(parameterConsumptionMap && {
      parameterConsumptionMap: ownEntries(parameterConsumptionMap, component.parameterConsumptionMap),
    }),
    ...(pluginData && { pluginData: notAmong(pluginData, component.pluginData) }),
  };
}

interface Entries<Entry> {
  readonly entries?: readonly Entry[];
}

function ownEntries<Entry>({ entries = [] }: Entries<Entry>, repeated: Entries<Entry> = {}): { entries: Entry[] } {
  return { entries: notAmong(entries, repeated.entries) };
}

function notAmong<Entry>(entries: readonly Entry[], repeated: readonly Entry[] = []): Entry[] {
  return entries.filter((entry) => !repeated.some((other) => isDeepEqual(entry, other)));
}

/** What is said of the instance itself, whatever it shows. */
const placeFields: ReadonlySet<string> = new Set([
  'guid',
  'type',
  'phase',
  'parentIndex',
  'name',
  'visible',
  'locked',
  'size',
  'transform',
  'symbolData',
]);
