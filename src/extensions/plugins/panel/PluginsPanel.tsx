import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { StopIcon } from '@phosphor-icons/react/dist/csr/Stop';
import { useEffect, useRef } from 'react';
import { failureMessage, translate } from '#platform';
import { Button, EmptyState, ModalDialog } from '#platform/ui';
import { defaultAgePolicy } from '../age/AgePolicy';
import { ageGateTexts } from '../age/ageGateTexts';
import { ImportPluginButton } from '../files/ImportPluginButton';
import { savePluginFile } from '../files/savePluginFile';
import { builtInPlugins } from '../library/builtInPlugins';
import { allPlugins, readPluginLibrary } from '../library/PluginLibrary';
import { useLibrary } from '../library/useLibrary';
import type { PluginManifest } from '../PluginManifest';
import { InstalledPlugin } from './InstalledPlugin';
import styles from './PluginsPanel.module.css';
import { commandDone, type PluginRunProps, usePluginRun } from './usePluginRun';

/** The commands of the installed plugins, which change the edited composition. */
export function PluginsPanel({ onClose, ...props }: PluginRunProps & { onClose(): void }) {
  const { notify } = props;
  const library = useLibrary(readPluginLibrary, 'frestovane-editor-plugins-changed');
  const { age, requestAge, ageConsent, running, said, run } = usePluginRun(props);
  /** The command's button. It can't take the focus back from the question for the user's age while the command runs. */
  const pressed = useRef<Element | null>(null);
  useEffect(() => {
    if (!running && document.activeElement === document.body && pressed.current instanceof HTMLElement)
      pressed.current.focus({ preventScroll: true });
  }, [running]);

  async function press(plugin: PluginManifest, commandId: string): Promise<void> {
    pressed.current = document.activeElement;
    if ((await run(plugin, commandId)) !== undefined) notify(commandDone);
  }

  const plugins = allPlugins(library).filter(({ id }) => library.installed.includes(id));
  const saveExample = () =>
    savePluginFile(builtInPlugins[0], 'Radial-Tools').catch((failure) => notify(failureMessage(failure)));
  return (
    <ModalDialog title={translate('Плагины редактора')} onClose={onClose}>
      <p>
        {translate(
          'Дополнительные инструменты и команды. Установленные плагины запускаются здесь и изменяют активную композицию.',
        )}
      </p>
      <div className={styles.tools}>
        <Button disabled={running !== null} onClick={() => requestAge(defaultAgePolicy, true)}>
          {translate(ageGateTexts.change)}
          {age !== undefined && ` · ${age}+`}
        </Button>
        <ImportPluginButton success="Плагин установлен." disabled={running !== null} notify={notify} />
        <Button icon={<FileArrowDownIcon />} onClick={saveExample}>
          {translate('Пример')}
        </Button>
      </div>
      {plugins.map((plugin) => (
        <InstalledPlugin
          key={plugin.id}
          plugin={plugin}
          isBusy={running !== null}
          {...(said?.pluginId === plugin.id && { said: said.text })}
          onRun={(commandId) => press(plugin, commandId)}
        />
      ))}
      {!plugins.length && (
        <EmptyState
          icon={<PuzzlePieceIcon />}
          title={translate('Плагины пока не установлены')}
          text={translate('Community → Плагины → Установить или импортируйте свой .vuxextension.json.')}
        />
      )}
      {running && (
        <Button kind="danger" icon={<StopIcon />} className={styles.stop} onClick={() => running.abort()}>
          {translate('Остановить плагин')}
        </Button>
      )}
      <p className={styles.note}>
        {translate(
          'JavaScript работает в отдельном Worker без доступа к аккаунту, сети и файлам. Один успешный запуск — один шаг отмены. Наборы фигур и пресетов находятся в «Дополнениях».',
        )}
      </p>
      {ageConsent}
    </ModalDialog>
  );
}
