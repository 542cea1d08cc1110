/*
 * Shows the export dialog once the formats have loaded, with the viewed composition, the whole
 * project and the time. Publishing is offered only while the project can be changed.
 */
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** Saves the edited composition as a file of any format. */
export function ExportSheet() {
  const { screen, services } = useEditor();
  const { view, project, time, isReadOnly } = useEditor(({ view, project, time, isReadOnly }) => ({
    view,
    project,
    time,
    isReadOnly,
  }));
  const formats = useScreens('formats');
  if (!formats) return null;

  // Closes the sheet first, then hands over the whole project, not the view.
  function publish(): void {
    screen.closeSheet();
    services.onPublish(project);
  }
  return (
    <formats.ExportDialog
      project={view}
      sourceProject={project}
      time={time}
      onClose={screen.closeSheet}
      {...(!isReadOnly && { onPublish: publish })}
      notify={services.notify}
    />
  );
}
