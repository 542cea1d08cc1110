import { guidToString } from '../../identifiers/figGuid';
import { resolveImportedNodeType } from '../../reading/nodeTypes';
import { buildSourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';
import { recordsWithNames } from '../components/lostComponents';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * The own file with the other one's names for what both have made around the same layers, such as a group, or the set that a component comes into with its
 * first new variant: that is one, with all that either has put into it. So is what both have told the variants of a set apart by.
 */
export function inSameHolders(own: Records, from: Records, other: Records): Records {
  const [mine, theirs] = [own, other].map((file) => newHolders(file, from));
  const names = new Map<string, Fig.GUID>();
  const nameProperties = (definitions: readonly Fig.ComponentPropDef[], others: readonly Fig.ComponentPropDef[]) => {
    for (const { id, name, type } of definitions) {
      const property = others.find((each) => each.name === name && each.type === type);
      if (id && property?.id) names.set(guidToString(id), property.id);
    }
  };
  for (const [contents, holder] of mine) {
    const same = theirs.get(contents);
    if (!holder.guid || !same?.guid) continue;
    names.set(guidToString(holder.guid), same.guid);
    nameProperties(holder.componentPropDefs ?? [], same.componentPropDefs ?? []);
  }
  for (const guid of from.keys()) {
    const [known, made, others] = [from, own, other].map((file) =>
      (file.get(guid)?.componentPropDefs ?? []).filter(({ type }) => type === 'VARIANT'),
    );
    const isNew = ({ name }: Fig.ComponentPropDef) => !known.some((each) => each.name === name);
    nameProperties(made.filter(isNew), others.filter(isNew));
  }
  return names.size ? recordsWithNames(own, names) : own;
}

/** By their kind and what they hold of what was there before. */
function newHolders(file: Records, from: Records): ReadonlyMap<string, Fig.NodeChange> {
  const holders = new Map<string, Fig.NodeChange>();
  for (const [home, layers] of buildSourceIndex([...file.values()]).children) {
    const holder = file.get(home);
    const known = layers.flatMap(({ guid }) => (guid && from.has(guidToString(guid)) ? [guidToString(guid)] : []));
    if (holder && holder.type !== 'CANVAS' && !from.has(home) && known.length)
      holders.set([resolveImportedNodeType(holder), ...known.sort()].join(), holder);
  }
  return holders;
}
