import { isDeepEqual } from '#basics';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { componentPropVariableData } from '../../writing/components/writtenPropertyValues';
import { parentOf } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Whoever makes a property of a text in a component gives it the words that the text has. Where somebody else has changed these meanwhile, the property has the new
 * ones; so it is with what shows, and with the component that an instance shows. Answers with the same file where there are none.
 */
export function withNewDefaults(file: Records, from: Records, other: Records): Records {
  const changed = new Map<string, Fig.NodeChange>();
  for (const [guid, { componentPropRefs = [] }] of file) {
    const known = from.get(guid)?.componentPropRefs ?? [];
    for (const reference of componentPropRefs) {
      if (!reference.defID || known.some((each) => isDeepEqual(each, reference))) continue;
      const [before, own, theirs] = [from, file, other].map((records) => valueFor(reference, records.get(guid)));
      const id = guidToString(reference.defID);
      const owner = ownerOf(file, guid, id);
      if (!before || !theirs || !owner || !isDeepEqual(before, own) || isDeepEqual(before, theirs)) continue;
      const record = changed.get(owner) ?? file.get(owner);
      const componentPropDefs = record?.componentPropDefs?.map((definition) =>
        isDefinition(definition, id)
          ? { ...definition, initialValue: theirs, varValue: componentPropVariableData(theirs) }
          : definition,
      );
      changed.set(owner, { ...record, ...(componentPropDefs && { componentPropDefs }) });
    }
  }
  return changed.size ? new Map([...file, ...changed]) : file;
}

function valueFor(
  { componentPropNodeField }: Fig.ComponentPropRef,
  { textData, visible = true, symbolData }: Fig.NodeChange = {},
): Fig.ComponentPropValue | undefined {
  if (componentPropNodeField === 'VISIBLE') return { boolValue: visible };
  const { characters } = textData ?? {};
  if (componentPropNodeField === 'TEXT_DATA')
    return characters === undefined ? undefined : { textValue: { characters } };
  const { symbolID } = symbolData ?? {};
  return componentPropNodeField === 'OVERRIDDEN_SYMBOL_ID' && symbolID ? { guidValue: symbolID } : undefined;
}

const isDefinition = ({ id }: Fig.ComponentPropDef, name: string) => id !== undefined && guidToString(id) === name;

/** The component or set around a layer that has the property. */
function ownerOf(records: Records, guid: string, property: string): string | undefined {
  const home = parentOf(records.get(guid));
  const isOwner = records.get(home ?? '')?.componentPropDefs?.some((each) => isDefinition(each, property));
  return isOwner || home === undefined ? home : ownerOf(records, home, property);
}
