import type { ComponentType } from 'react';
import { ErrorBoundary } from '#platform/ui';
import type { Overlays } from '../studio/StudioState';
import { useStudio } from '../studio/useStudio';
import { AfterEffectsDialog } from './dialogs/AfterEffectsDialog';
import { DeleteProjectDialog } from './dialogs/DeleteProjectDialog';
import { FigmaReviewDialog } from './dialogs/FigmaReviewDialog';
import { HelpDialog } from './dialogs/HelpDialog';
import { HomeMenu } from './dialogs/HomeMenu';
import { NewProjectDialog } from './dialogs/NewProjectDialog';
import { PackagePublishDialog } from './dialogs/PackagePublishDialog';
import { RoomLibraryDialog } from './dialogs/RoomLibraryDialog';
import { TemplatePickerDialog } from './dialogs/TemplatePickerDialog';
import { TemplatePublishDialog } from './dialogs/TemplatePublishDialog';
import { Loaded } from './Loaded';
import { WelcomeDialog } from './welcome/WelcomeDialog';

/** What lies above the editor and the pages alike. A dialog that can't be shown closes and says so. */
export function AppDialogs() {
  const { pages } = useStudio();
  const overlays = useStudio((state) => state.overlays);
  return dialogNames.map((name) => {
    // The table's type holds each dialog to what its overlay is about.
    const Dialog = dialogs[name] as ComponentType<{ about: unknown }>;
    if (!overlays[name]) return null;
    const giveUp = (failure: unknown) => {
      pages.closeOverlay(name);
      pages.notifyFailure(failure);
    };
    return (
      <ErrorBoundary key={name} onFailure={giveUp}>
        <Dialog about={overlays[name]} />
      </ErrorBoundary>
    );
  });
}

/** When two are open, the one that comes later in this list lies above. */
const dialogs: { [Name in keyof Overlays]: ComponentType<{ about: Overlays[Name] }> } = {
  templatePicker: TemplatePickerDialog,
  aepImport: AfterEffectsDialog,
  figmaReview: FigmaReviewDialog,
  addonDetail: whenOpened(async () => (await import('./community/AddonDetail')).AddonDetail),
  guestWork: whenOpened(async () => (await import('./dialogs/GuestWorkDialog')).GuestWorkDialog),
  roomLibrary: RoomLibraryDialog,
  homeMenu: HomeMenu,
  settingsDetail: whenOpened(async () => (await import('./settings/SettingsDetail')).SettingsDetail),
  newProject: NewProject,
  templatePublish: TemplatePublishDialog,
  packagePublish: PackagePublishDialog,
  workDetail: whenOpened(async () => (await import('./community/WorkDetail')).WorkDetail),
  deleteTarget: DeleteProjectDialog,
  help: HelpDialog,
  welcome: WelcomeDialog, // any of them may ask to sign in
};

const dialogNames = Object.keys(dialogs) as (keyof Overlays)[];

/** A dialog that doesn't belong to the first page: it is loaded when it is first opened. */
function whenOpened<About>(load: () => Promise<ComponentType<{ about: About }>>): ComponentType<{ about: About }> {
  return ({ about }) => (
    <Loaded load={load} meanwhile={null}>
      {(Dialog) => <Dialog about={about} />}
    </Loaded>
  );
}

function NewProject() {
  const { pages, projects } = useStudio();
  return (
    <NewProjectDialog
      onCreate={(project) => projects.createProjectFromDialog(project)}
      onClose={() => pages.closeOverlay('newProject')}
    />
  );
}
