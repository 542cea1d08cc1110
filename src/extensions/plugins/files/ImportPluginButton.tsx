import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { failureMessage, translate } from '#platform';
import { FileButton } from '#platform/ui';
import { importPluginFile } from './importPluginFile';

interface ImportPluginButtonProps {
  /** What the user hears when the plugin is there. */
  success: string;
  disabled?: boolean;
  notify(text: string): void;
}

/** Installs a plugin from a file of the user's choice. */
export function ImportPluginButton({ success, disabled = false, notify }: ImportPluginButtonProps) {
  async function take(file: File): Promise<void> {
    notify(
      await importPluginFile(file).then(
        () => success,
        (failure) => failureMessage(failure),
      ),
    );
  }
  return (
    <FileButton
      label={translate('Импорт плагина')}
      accept=".json,.vuxextension.json"
      icon={<DownloadSimpleIcon />}
      disabled={disabled}
      onChoose={take}
    >
      {translate('Импорт плагина')}
    </FileButton>
  );
}
