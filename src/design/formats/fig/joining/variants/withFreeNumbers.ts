/*
 * Renumbers the own new variants whose value, such as "Variant2", the other device has given too.
 * For each parent it compares the values of the set's first variant property in three files, then
 * writes changed records to a copy of `own`.
 */
import { guidToString } from '../../identifiers/figGuid';
import { buildSourceIndex } from '../../records/SourceIndex';
import type * as Fig from '../../schema/FigRecords';
import { isCalledAfterValues, nameOfValues, propertiesOf, valueIn } from './completeVariants';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** A new variant gets the next number, such as "Variant2", which two devices may have given at once. The own ones then get the next that is free at both. */
export function withFreeNumbers(own: Records, from: Records, other: Records): Records {
  const numbered = new Map(own);
  const [known, mine, theirs] = [from, own, other].map((file) => buildSourceIndex([...file.values()]).children);
  for (const [home, variants] of mine) {
    // Parents without variant properties give no property here and are passed over.
    const [[property] = []] = propertiesOf(own, variants[0]);
    if (property === undefined) continue;
    const valuesIn = (layers: readonly Fig.NodeChange[] = []) =>
      new Set(layers.flatMap((layer) => valueIn(layer, property) ?? []));
    const [before, here, there] = [known, mine, theirs].map((children) => valuesIn(children.get(home)));
    const taken = new Set([...here, ...there]);
    for (const value of here) {
      // Values that the set had before are shared on purpose and stay.
      if (!/^Variant\d+$/.test(value) || before.has(value) || !there.has(value)) continue;
      let number = 2;
      // With Variant2 here, and Variant2 and Variant3 there, the own one becomes Variant4.
      while (taken.has(`Variant${number}`)) number++;
      // Keeps a second clash in the same set from getting this number too.
      taken.add(`Variant${number}`);
      for (const variant of variants)
        if (variant.guid && valueIn(variant, property) === value)
          numbered.set(guidToString(variant.guid), withValue(own, variant, property, `Variant${number}`));
    }
  }
  return numbered;
}

function withValue(records: Records, variant: Fig.NodeChange, property: string, value: string): Fig.NodeChange {
  const variantPropSpecs = variant.variantPropSpecs?.map((each) =>
    each.propDefId && guidToString(each.propDefId) === property ? { ...each, value } : each,
  );
  const changed = { ...variant, ...(variantPropSpecs && { variantPropSpecs }) };
  // Whether the name follows the values is asked of the variant before the change; a name that
  // somebody chose stays.
  return isCalledAfterValues(records, variant) ? { ...changed, name: nameOfValues(records, changed) } : changed;
}
