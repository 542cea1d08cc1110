/** Counts the edits that are in somebody's hand. Until they end, keys do nothing else and nothing is saved. `finishKeys` ends what keys have begun. */
export function createInteractiveEdits(requestRepaint: () => void, finishKeys: () => void) {
  const open = new Set<object>();
  return {
    /** The answer ends the edit. */
    beginInteractiveEdit(): () => void {
      finishKeys();
      const edit = {};
      open.add(edit);
      requestRepaint();
      return () => {
        if (open.delete(edit)) requestRepaint();
      };
    },
    isInteractiveEditing: () => open.size > 0,
    endInteractiveEdits: () => open.clear(),
  };
}
