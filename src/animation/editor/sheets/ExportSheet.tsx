import { useEffect, useState } from 'react';
import { useEditor } from '../useEditor';

/** Saves the edited composition as a file of any format. The exporters are loaded when they are first needed. */
export function ExportSheet() {
  const { screen, services } = useEditor();
  const { view, project, time } = useEditor(({ view, project, time }) => ({ view, project, time }));
  const [formats, setFormats] = useState<typeof import('#animation/formats/ui')>();
  useEffect(() => {
    import('#animation/formats/ui').then(setFormats, (failure) => {
      screen.closeSheet();
      screen.notifyFailure(failure);
    });
  }, [screen]);
  if (!formats) return null;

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
      onPublish={publish}
      notify={services.notify}
    />
  );
}
