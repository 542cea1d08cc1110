/** Counts the edits that are in somebody's hand. Drawing goes for speed as long as there are any. */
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
