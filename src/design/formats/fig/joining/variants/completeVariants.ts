import { formatVariantName } from '../../components/variantNames';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Variants that one device has made while another one gave their set a property get the value that all others got with that. Whatever has changed what
 * variants stand for, their names say it.
 */
export function completeVariants(joined: Map<string, Fig.NodeChange>, versions: readonly Records[]): void {
  for (const [guid, record] of joined) {
    const isFirst = getsFirstValues(joined, versions, guid);
    if (!record.variantPropSpecs && !isFirst) continue;
    const before = versions.filter((records) => records.has(guid));
    const known = new Set(before.flatMap((records) => propertiesOf(records, records.get(guid)).map(([id]) => id)));
    const complete = withDefaults(
      record,
      propertiesOf(joined, record).filter(([id]) => !known.has(id)),
    );
    const name = nameOfValues(joined, complete);
    const isNamed = isFirst || before.some((records) => isCalledAfterValues(records, records.get(guid)));
    joined.set(guid, isNamed && name !== record.name ? { ...complete, name } : complete);
  }
}

/** A variant with a value for each property that its set has in any of the files: the one that all variants get with that. */
export function withAllValues(record: Fig.NodeChange, files: readonly Records[]): Fig.NodeChange {
  return withDefaults(
    record,
    files.flatMap((records) => propertiesOf(records, record)),
  );
}

/** Whether a variant was made in a set without properties, where it could have any name, and that got some elsewhere. */
export function getsFirstValues(joined: Records, versions: readonly Records[], guid: string): boolean {
  const hasProperties = (records: Records) => propertiesOf(records, records.get(guid)).length > 0;
  return hasProperties(joined) && !versions.some(hasProperties);
}

function withDefaults(record: Fig.NodeChange, properties: readonly Property[]): Fig.NodeChange {
  const missing = new Map(properties.filter(([id]) => valueIn(record, id) === undefined));
  if (!missing.size) return record;
  const values = Array.from(missing.values(), ({ id, initialValue }) => ({
    ...(id && { propDefId: id }),
    value: initialValue?.textValue?.characters ?? '',
  }));
  return { ...record, variantPropSpecs: [...(record.variantPropSpecs ?? []), ...values] };
}

/** Whether a variant has the name that follows from what it stands for in its set. */
export function isCalledAfterValues(records: Records, record: Fig.NodeChange | undefined): boolean {
  return record?.variantPropSpecs !== undefined && record.name === nameOfValues(records, record);
}

export function nameOfValues(records: Records, variant: Fig.NodeChange): string {
  const values = propertiesOf(records, variant).map(([id, { name = '' }]) => [name, valueIn(variant, id) ?? '']);
  return formatVariantName(Object.fromEntries(values));
}

type Property = readonly [id: string, definition: Fig.ComponentPropDef];

/** What tells the variants of the set apart that the record lies in. */
export function propertiesOf(records: Records, variant: Fig.NodeChange | undefined): readonly Property[] {
  const { componentPropDefs = [] } = records.get(parentOf(variant) ?? '') ?? {};
  return componentPropDefs.flatMap((each) =>
    each.id && each.type === 'VARIANT' ? [[guidToString(each.id), each]] : [],
  );
}

export function valueIn({ variantPropSpecs = [] }: Fig.NodeChange, property: string): string | undefined {
  return variantPropSpecs.find(({ propDefId }) => propDefId && guidToString(propDefId) === property)?.value;
}
