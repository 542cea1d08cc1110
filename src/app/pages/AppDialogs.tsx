import type { ComponentType } from 'react';
import { ErrorBoundary } from '#platform/ui';
import type { Overlays } from '../studio/StudioState';
import { useStudio } from '../studio/useStudio';
import { AddonDetail } from './community/AddonDetail';
import { WorkDetail } from './community/WorkDetail';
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
import { SettingsDetail } from './settings/SettingsDetail';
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

/** Of two open dialogs, the later one here lies above. */
const dialogs: { [Name in keyof Overlays]: ComponentType<{ about: Overlays[Name] }> } = {
  templatePicker: TemplatePickerDialog,
  aepImport: AfterEffectsDialog,
  figmaReview: FigmaReviewDialog,
  addonDetail: AddonDetail,
  roomLibrary: RoomLibraryDialog,
  homeMenu: HomeMenu,
  settingsDetail: SettingsDetail,
  newProject: NewProject,
  templatePublish: TemplatePublishDialog,
  packagePublish: PackagePublishDialog,
  workDetail: WorkDetail,
  deleteTarget: DeleteProjectDialog,
  help: HelpDialog,
  welcome: WelcomeDialog, // any of them may ask to sign in
};

const dialogNames = Object.keys(dialogs) as (keyof Overlays)[];

function NewProject() {
  const { pages, projects } = useStudio();
  return (
    <NewProjectDialog
      onCreate={(project) => projects.createProjectFromDialog(project)}
      onClose={() => pages.closeOverlay('newProject')}
    />
  );
}
