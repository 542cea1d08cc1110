import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { type ChangeEvent, useRef } from 'react';
import { failureMessage, translate } from '#platform';
import { Button } from '#platform/ui';
import { importPluginFile } from './importPluginFile';

interface ImportPluginButtonProps {
  /** What the user hears when the plugin is there. */
  success: string;
  disabled?: boolean;
  notify(text: string): void;
}

/** Installs a plugin from a file of the user's choice. */
export function ImportPluginButton({ success, disabled = false, notify }: ImportPluginButtonProps) {
  const chooser = useRef<HTMLInputElement>(null);
  async function take({ target }: ChangeEvent<HTMLInputElement>): Promise<void> {
    const file = target.files?.[0];
    // The same file may be chosen again.
    target.value = '';
    if (file)
      notify(
        await importPluginFile(file).then(
          () => success,
          (failure) => failureMessage(failure),
        ),
      );
  }
  return (
    <>
      <Button icon={<DownloadSimpleIcon />} disabled={disabled} onClick={() => chooser.current?.click()}>
        {translate('Импорт плагина')}
      </Button>
      <input
        ref={chooser}
        type="file"
        hidden
        accept=".json,.vuxextension.json"
        aria-label={translate('Импорт плагина')}
        onChange={take}
      />
    </>
  );
}
