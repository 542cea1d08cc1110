/*
 * Draws the button that installs or updates a publication, both on a card and in the details. Its
 * text comes from the device copy, and its state from the busy field that all buttons of one
 * catalogue share. A click only starts the work; the button changes when the store or the copy
 * does.
 */
import { useStore } from 'zustand';
import type { PackagePublication } from '#cloud';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { PackageKind } from '../PackageKind';
import type { Catalogue } from './createCatalogue';
import type { DeviceCopy } from './deviceCopies';

export interface ShownPublication {
  catalogue: Catalogue;
  kind: PackageKind;
  publication: PackagePublication;
  /** What this device has of it. */
  copy: DeviceCopy;
}

/** Takes a publication into the editor, or renews it there. */
export function InstallButton({
  catalogue,
  kind,
  publication,
  copy,
  isMain = false,
}: ShownPublication & { isMain?: boolean }) {
  // The spinner needs the same id and the "install" kind, but any work disables the button. While
  // "a" is being installed, the button of "b" is disabled without a spinner.
  const busy = useStore(catalogue.store, (state) => state.busy);
  return (
    <Button
      kind={isMain ? 'main' : 'plain'}
      busy={busy?.kind === 'install' && busy.id === publication.id}
      disabled={busy !== null || copy === 'installed'}
      onClick={() => catalogue.install(publication)}
    >
      {translate({ none: 'Установить', older: updateTexts[kind], installed: 'Установлено' }[copy])}
    </Button>
  );
}

const updateTexts = { extension: 'Обновить плагин', addon: 'Обновить дополнение' };
