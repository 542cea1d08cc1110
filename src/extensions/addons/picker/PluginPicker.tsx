/*
 * Shows the installed packs, one `InstalledPack` for each, and turns the selected layer into a
 * pack of its own. The props go on to every pack unchanged, so that clicks there reach the same
 * callbacks. A newly made pack is installed, marked as saved and kept in state, which brings up
 * the button to download it. Success and failure are both told through `notify`.
 */
import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { useState } from 'react';
import type { AnimationProject, Layer, LayerEffect } from '#animation/document';
import { useLibrary } from '#extensions/plugins/ui';
import { failureMessage, fileBaseName, saveJson, translate } from '#platform';
import { Button, EmptyState } from '#platform/ui';
import { installAddonPack, installedAddonPacks, setAddonSaved } from '../AddonLibrary';
import type { AddonPack } from '../AddonPack';
import { createUserAddon } from '../addonShapeLayer';
import { InstalledPack } from './InstalledPack';
import styles from './PluginPicker.module.css';

export interface PluginPickerProps {
  /** The edited composition in the shape of a project. */
  project: AnimationProject;
  /** The selected one. */
  layer: Layer | undefined;
  /** A new layer, which isn't in the composition yet. */
  onShape(layer: Layer): void;
  /**
   * Called only with an unlocked layer selected, since the buttons are disabled otherwise; the
   * same goes for `onMotion`.
   */
  onEffects(effects: readonly LayerEffect[]): void;
  onMotion(presetId: string): void;
  /**
   * The picker's own messages come as their keys in `texts/picker.ts`, not translated yet.
   */
  notify(text: string): void;
}

/** Everything from the installed packs, to be put on the canvas or on the selected layer, which can become a pack itself. */
export function PluginPicker(props: PluginPickerProps) {
  const { project, layer, notify } = props;
  const packs = useLibrary(installedAddonPacks, 'brindlarc-plugins-changed');
  // Only the pack made last, and only while the picker is mounted; the pack itself stays in the
  // library after that.
  const [made, setMade] = useState<AddonPack | null>(null);

  function saveAsPack(source: Layer): void {
    // Refused before the library is touched, so that nothing has to be undone.
    if (source.compositionId) {
      notify('Откройте композицию и выберите фигуру, чтобы сохранить дополнение.');
      return;
    }
    try {
      // Installing comes first, because the id to be saved is taken from the pack it returns. If
      // it throws, nothing is marked as saved, and the download button stays as it was.
      const saved = installAddonPack(createUserAddon(source, project));
      setAddonSaved(saved.metadata.id, true);
      setMade(saved);
      notify('Набор установлен и добавлен в Saved');
    } catch (failure) {
      notify(failureMessage(failure));
    }
  }
  // The click handler doesn't wait for the promise, so a failure has to be caught here, or it
  // would be an unhandled rejection and the user would hear nothing.
  const save = (pack: AddonPack) =>
    saveJson(pack, `${fileBaseName(pack.metadata.name)}.vuxplugin.json`).catch((failure) =>
      notify(failureMessage(failure)),
    );

  return (
    <>
      <p className={styles.note}>
        {translate(
          'Установленные наборы из Community. Добавляйте фигуры на холст, эффекты и движения — на выбранный слой.',
        )}
      </p>
      {packs.map((installed) => (
        <InstalledPack key={installed.metadata.id} pack={installed} {...props} />
      ))}
      {!packs.length && (
        <EmptyState
          icon={<PackageIcon />}
          title={translate('Пока нет установленных дополнений')}
          text={translate(
            'Откройте Community → Дополнения и установите нужный набор. Saved сохраняет набор в библиотеку, кнопка «Установить» добавляет его в редактор.',
          )}
        />
      )}
      <div className={styles.own}>
        <Button icon={<PackageIcon />} disabled={!layer} onClick={() => layer && saveAsPack(layer)}>
          {translate('Сохранить слой как дополнение')}
        </Button>
        {made && (
          <Button icon={<FileArrowDownIcon />} onClick={() => save(made)}>
            {translate('Выгрузить файл дополнения')}
          </Button>
        )}
        <p className={styles.note}>
          {translate('Фигура, её ключи и эффекты сохранятся в вашем наборе на устройстве.')}
        </p>
      </div>
    </>
  );
}
