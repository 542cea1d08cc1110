/** Counts the edits that are in somebody's hand. Until they end, keys do nothing else and nothing is saved. */
export function createInteractiveEdits(requestRepaint: () => void) {
  const open = new Set<object>();
  return {
    /** The answer ends the edit. */
    beginInteractiveEdit(): () => void {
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
