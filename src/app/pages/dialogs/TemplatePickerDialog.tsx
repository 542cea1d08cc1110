import { useStudio } from '../../studio/useStudio';
import { RoomDialog } from './RoomDialog';

/** Lets the user choose a project, or a format for a new one, to publish as a template. */
export function TemplatePickerDialog() {
  const { pages, cards, projects } = useStudio();
  const ownProjects = useStudio((state) => state.projects);
  return (
    <RoomDialog room="extensionScreens">
      {({ TemplatePicker }) => (
        <TemplatePicker
          projects={ownProjects}
          onClose={() => pages.closeOverlay('templatePicker')}
          read={cards.read}
          onChoose={cards.publish}
          onNew={projects.startTemplate}
        />
      )}
    </RoomDialog>
  );
}
