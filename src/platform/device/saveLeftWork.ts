/*
 * What becomes of the last edits of a page that ended, once another page finds them (`createUnsavedStore`). It is the same for all that people make:
 *
 * | the device has                                       | what happens                                     |
 * |------------------------------------------------------|--------------------------------------------------|
 * | nothing any more                                     | what was deleted stays so                        |
 * | just this state, or one that comes from it           | nothing: another page has saved it               |
 * | the state that the edits were made from              | they are saved                                   |
 * | anything else: another window or device was here, or | they go on top of it; where they don't fit there |
 * | the server's data came back from a backup            | they are kept beside it                          |
 *
 * Clocks decide nothing: each state has a name, and remembers those of the states before it.
 */

/** What the device has of a project or design. */
interface Kept {
  readonly earlierStates?: readonly string[] | undefined;
}

/** The last edits of a page, and how the device keeps what they belong to. */
export interface LeftWork<Stored extends Kept, Base extends { readonly from: string }> {
  /** The state that they made. */
  state: string;
  /** The states that they may have been made from, the oldest first: a save may have been on its way when the page ended. */
  bases: readonly Base[];
  read(): Promise<Stored | undefined>;
  stateOf(stored: Stored): string;
  /** The record with the edits since `base`, which it holds, or from which or beside which it has gone on. Nothing where they don't fit. */
  edit(stored: Stored, base: Base | undefined, isHeld: boolean): Promise<Stored | undefined>;
  /** False when the device has another state than `replaced` by now. */
  save(edited: Stored, replaced: string): Promise<boolean>;
  /** Another page that starts just now may do the same. */
  keepBeside(stored: Stored, base: Base | undefined): Promise<void>;
}

export async function saveLeftWork<Stored extends Kept, Base extends { readonly from: string }>({
  state,
  bases,
  read,
  stateOf,
  edit,
  save,
  keepBeside,
}: LeftWork<Stored, Base>): Promise<void> {
  for (;;) {
    const stored = await read();
    if (!stored) return;
    const held = stateOf(stored);
    const states = [...(stored.earlierStates ?? []), held];
    if (states.includes(state)) return;
    const heldBase = bases.find(({ from }) => from === held);
    const base = heldBase ?? bases.findLast(({ from }) => states.includes(from)) ?? bases[0];
    const edited = await edit(stored, base, heldBase !== undefined);
    if (!edited) return keepBeside(stored, base);
    const isOther = stateOf(edited) !== state;
    const known = isOther ? { ...edited, earlierStates: [...(edited.earlierStates ?? []), state] } : edited;
    if (await save(known, held)) return;
  }
}
