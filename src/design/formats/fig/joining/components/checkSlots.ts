/*
 * Throws when a join would drop work done in slots, and otherwise returns without changing any
 * records. It first looks through the joined records for slot contents that no instance shows,
 * then compares the two edited files with each other, once in each direction. Both checks measure
 * against `before`, so what was already hidden or already said there raises nothing.
 */
import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { parentOf } from '../places/inSamePlaces';
import { createOverriddenLayers } from './createOverriddenLayers';
import { isSlot, slotContentsOf, slotPropertiesOf } from './slotContentsOf';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Refuses what would show nowhere: what one device has changed in the slot of an instance that another one has filled meanwhile, or put into a slot that is gone or
 * has something else by now.
 */
export function checkSlots([before, own, other]: readonly [Records, Records, Records], joined: Records): void {
  const [shownBefore, shown] = [before, joined].map(shownContents);
  // Contents hidden before and still hidden pass; those shown before, or new since, must show now.
  const isLost = (guid: string) => !shown.has(guid) && (shownBefore.has(guid) || !before.has(guid));
  if ([...joined].some(([guid, { isSlotContent }]) => isSlotContent && isLost(guid)))
    throw new Error('What was put into a slot would be lost');
  for (const [edited, elsewhere] of [
    [own, other],
    [other, own],
  ]) {
    const filled = new Set(
      [...elsewhere].flatMap(([guid, record]) => (isFilledAnew(before.get(guid), record) ? guid : [])),
    );
    if (!filled.size) continue;
    // Names are resolved in `before`, where the slot still has the layers that the override was
    // made for.
    const layersOf = createOverriddenLayers(before);
    for (const [guid, instance] of edited) {
      const known = before.get(guid)?.symbolData?.symbolOverrides ?? [];
      for (const override of instance.symbolData?.symbolOverrides ?? []) {
        if (known.some((each) => isDeepEqual(each, override))) continue;
        const layers = layersOf(instance, override);
        // Both must hold: the instance or a layer on the way was filled anew, and a layer on the
        // way lay in a slot.
        if ([guid, ...layers].some((each) => filled.has(each)) && layers.some((each) => isInSlot(before, each)))
          throw new Error('What was changed in a slot would be lost');
      }
    }
  }
}

/** What lies in slots that are there. */
function shownContents(records: Records): ReadonlySet<string> {
  const all = [...records.values()];
  const slots = new Set(all.flatMap(slotPropertiesOf));
  return new Set(all.flatMap((record) => (record.type === 'INSTANCE' ? slotContentsOf(record, slots) : [])));
}

/**
 * An instance missing from `before` never counts, nor does one that only lost contents.
 */
function isFilledAnew(before: Fig.NodeChange | undefined, record: Fig.NodeChange): boolean {
  const known = before && slotContentsOf(before);
  return known !== undefined && slotContentsOf(record).some((guid) => !known.includes(guid));
}

/**
 * Climbs through the parents, so the slot itself is not in a slot unless another one is around it.
 */
function isInSlot(records: Records, guid: string): boolean {
  const home = parentOf(records.get(guid));
  return home !== undefined && (isSlot(records.get(home)) || isInSlot(records, home));
}
