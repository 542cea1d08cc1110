/*
 * Shows one section of the settings in a dialog, picked from a table by its name. The name does
 * three jobs: it is the key of the table, the source text of the title and the value that opens
 * the overlay. A section can thus lead to another by opening the same overlay with a new name,
 * which changes the content of the one dialog.
 */
import type { ComponentType } from 'react';
import { translate } from '#platform';
import { Button, ModalDialog } from '#platform/ui';
import type { SettingsSection } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { AppearanceSettings } from './AppearanceSettings';
import { DataAndStorage } from './DataAndStorage';
import { PrivacyAndSecurity } from './PrivacyAndSecurity';

/** One section of the settings. It opens above any page. */
export function SettingsDetail({ about: section }: { about: SettingsSection }) {
  const { pages } = useStudio();
  // The capital letter matters, as JSX would take a lower-case name for an HTML element.
  const Section = sections[section];
  return (
    <ModalDialog
      wide={section === 'Data and Storage'}
      title={translate(section)}
      onClose={() => pages.closeOverlay('settingsDetail')}
    >
      <Section />
    </ModalDialog>
  );
}

/**
 * The `Record` type demands an entry for each section, so a new name without a component doesn't
 * compile. The components are made once, out here; made during a render, they would be new types
 * each time and lose their state.
 */
const sections: Record<SettingsSection, ComponentType> = {
  'Data and Storage': DataAndStorage,
  'Privacy and Security': PrivacyAndSecurity,
  'Notifications and Sounds': () => <p>{translate('Push-уведомления в этой версии не отправляются.')}</p>,
  // Sections are rendered without props, so these two wrappers fix the prop that tells them apart.
  Appearance: () => <AppearanceSettings section="appearance" />,
  Language: () => <AppearanceSettings section="language" />,
  'Frestovane Features': Features,
};

function Features() {
  const { pages } = useStudio();
  // The settings close first, so the help doesn't open with this dialog still beneath it.
  function openHelp(): void {
    pages.closeOverlay('settingsDetail');
    pages.openOverlay('help');
  }
  return (
    <>
      <p>
        {translate(
          'Векторные фигуры, перо и кривые Безье. Ключевые кадры, плавность движения, слои и отмена изменений.',
        )}
      </p>
      <p>
        {translate(
          'Импорт SVG и проектов. Экспорт Lottie, TGS, SVG, PNG, GIF и видео выполняется на устройстве. Доступность MP4 и WebM зависит от кодеков устройства.',
        )}
      </p>
      <Button onClick={openHelp}>{translate('Как пользоваться редактором')}</Button>
    </>
  );
}
