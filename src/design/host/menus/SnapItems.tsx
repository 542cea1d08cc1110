/*
 * Shows two checks for snapping, and writes each change to the editor's store before it asks for a
 * repaint.
 */
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { MenuCheck } from '#platform/ui';

/** What layers snap to while they are moved. */
export function SnapItems({ editor }: { editor: Editor }) {
  const { snappingPreferences: snapping } = editor.state;
  function change(state: Partial<Editor['state']>): void {
    editor.store.setState(state);
    editor.requestRepaint();
  }
  const snapToPixels = () => {
    const pixelGrid = !snapping.pixelGrid;
    // The grid is shown exactly when layers snap to it, so both values change in one step.
    change({ snappingPreferences: { ...snapping, pixelGrid }, showPixelGrid: pixelGrid });
  };
  const snapToObjects = () => {
    const objects = !snapping.objects;
    // `geometry` has no check of its own and follows `objects`.
    change({ snappingPreferences: { ...snapping, objects, geometry: objects } });
  };
  return (
    <>
      <MenuCheck isOn={snapping.pixelGrid} onClick={snapToPixels}>
        {translate('Пиксельная сетка')}
      </MenuCheck>
      <MenuCheck isOn={snapping.objects} onClick={snapToObjects}>
        {translate('Границы и центры объектов')}
      </MenuCheck>
    </>
  );
}
