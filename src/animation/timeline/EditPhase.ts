/**
 * The steps of an edit that people see while it goes on. "start" opens it, each "update" shows how far it has come,
 * and then exactly one "commit" keeps it as a single undo step, or one "cancel" puts back what was there before.
 */
export type EditPhase = 'start' | 'update' | 'commit' | 'cancel';
