import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { StopIcon } from '@phosphor-icons/react/dist/csr/Stop';
import { useEffect, useRef, useState } from 'react';
import type { Layer } from '#animation/document';
import { failureMessage, translate } from '#platform';
import { Button, EmptyState, ModalDialog } from '#platform/ui';
import { defaultAgePolicy } from '../age/AgePolicy';
import { ageGateTexts } from '../age/ageGateTexts';
import { useAgeConsent } from '../age/useAgeConsent';
import { ImportPluginButton } from '../files/ImportPluginButton';
import { savePluginFile } from '../files/savePluginFile';
import { builtInPlugins } from '../library/builtInPlugins';
import { allPlugins, readPluginLibrary } from '../library/PluginLibrary';
import { useLibrary } from '../library/useLibrary';
import type { PluginManifest } from '../PluginManifest';
import { PluginFailure } from '../sandbox/PluginFailure';
import { InstalledPlugin } from './InstalledPlugin';
import styles from './PluginsPanel.module.css';
import { type EditedComposition, runOnComposition } from './runOnComposition';

interface PluginsPanelProps extends EditedComposition {
  /** Makes these the composition's layers, as one step back. `edited` is what they were made of. False when that was refused. */
  onApplyLayers(layers: readonly Layer[], edited: EditedComposition): boolean;
  /** The user may look at the project and not change it. */
  readOnly?: boolean;
  notify(text: string): void;
  onClose(): void;
}

/** The commands of the installed plugins, which change the edited composition. One runs at a time, and none longer than the panel is open. */
export function PluginsPanel({ onApplyLayers, readOnly = false, notify, onClose, ...edited }: PluginsPanelProps) {
  const library = useLibrary(readPluginLibrary, 'frestovane-editor-plugins-changed');
  const { age, requestAge, ageConsent } = useAgeConsent();
  const [running, setRunning] = useState<AbortController | null>(null);
  /** The last words of a plugin, or why it failed. The next notice would take them away. */
  const [said, setSaid] = useState<{ pluginId: string; text: string } | null>(null);
  const current = useRef(edited);
  current.current = edited;
  useEffect(() => () => running?.abort(), [running]);
  /** The command's button. It can't take the focus back from the question for the user's age while the command runs. */
  const pressed = useRef<Element | null>(null);
  useEffect(() => {
    if (!running && document.activeElement === document.body && pressed.current instanceof HTMLElement)
      pressed.current.focus({ preventScroll: true });
  }, [running]);

  async function run(plugin: PluginManifest, commandId: string): Promise<void> {
    if (running) return;
    const controller = new AbortController();
    pressed.current = document.activeElement;
    setRunning(controller);
    setSaid(null);
    let areLayersBelow = false;
    try {
      const isDone = await runOnComposition(plugin, commandId, {
        current: () => current.current,
        signal: controller.signal,
        requestAge,
        notify(text) {
          setSaid({ pluginId: plugin.id, text });
          notify(attributed(plugin, text));
        },
        apply(layers, edited) {
          areLayersBelow = hasNewBelow(layers, edited.project.layers);
          return onApplyLayers(layers, edited);
        },
      });
      if (isDone)
        notify(
          areLayersBelow
            ? 'Команда выполнена. Новые слои лежат под всеми остальными. Изменения можно отменить.'
            : 'Команда выполнена. Изменения можно отменить.',
        );
    } catch (failure) {
      const text = failureMessage(failure);
      setSaid({ pluginId: plugin.id, text });
      notify(failure instanceof PluginFailure ? attributed(plugin, text) : text);
    }
    setRunning(null);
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
      {readOnly && <p role="status">{translate('Этот проект открыт только для просмотра.')}</p>}
      {plugins.map((plugin) => (
        <InstalledPlugin
          key={plugin.id}
          plugin={plugin}
          isLocked={readOnly || running !== null}
          {...(said?.pluginId === plugin.id && { said: said.text })}
          onRun={(commandId) => run(plugin, commandId)}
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

/** Whether there is something new below what was there, such as a background, which may hide it. */
function hasNewBelow([lowest]: readonly Layer[], before: readonly Layer[]): boolean {
  return before.length > 0 && lowest !== undefined && before.every(({ id }) => id !== lowest.id);
}

/** A plugin's words with its name, so that they don't pass for the studio's. Built-in plugins speak for the studio. */
function attributed(plugin: PluginManifest, text: string): string {
  if (builtInPlugins.includes(plugin)) return text;
  return translate('Плагин «{name}»: {text}', { name: plugin.name, text: translate(text) });
}
