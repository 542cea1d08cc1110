/*
 * Builds the operations behind the add-on cards: import, install, save, export, remove, and the
 * switch for the Figma bridge. Those that change packs load the add-on code when called and don't
 * write `state.addons` themselves; followAddons refills it from the catalogue. The bridge isn't a
 * pack, so its flag goes to device storage and the store right here.
 */
import type { AddonPack } from '#extensions/addons';
import { jsonFileText, translate } from '#platform';
import { attempt } from '../attempt';
import { checkFileSize } from '../imports/checkFileSize';
import type { Studio } from '../Studio';
import { storeFigmaBridgeSaved } from './figmaBridge';

export type Addons = ReturnType<typeof createAddons>;

/**
 * The add-on packs on this device. The extensions keep them and announce every change, which brings the new catalogue here.
 * All operations show failures.
 */
export function createAddons(studio: Studio) {
  const { store, services, rooms } = studio;
  const load = () => rooms.load('addons');

  return {
    importAddonFile: (file?: File) =>
      attempt(studio, async () => {
        if (!file) return;
        const { parseAddonPack, installAddonPack, largestAddonFile } = await load();
        // The limit comes from the loaded module, and the check precedes `text()`, so an oversized
        // file is never read into memory.
        checkFileSize(file, largestAddonFile, 'Дополнение больше 1 МБ.');
        // Parsing comes first: if it throws, nothing is installed or opened.
        const pack = installAddonPack(parseAddonPack(await file.text()));
        studio.pages.openOverlay('addonDetail', pack);
        // The "yours" tab leaves out built-in packs, so an imported one is listed there.
        store.setState({ communitySection: 'addons', communityTab: 'yours' });
        await studio.pages.showPage('community');
        studio.pages.notify(
          translate('«{v0}» установлен. Фигуры и пресеты доступны в редакторе.', { v0: pack.metadata.name }),
        );
      }),
    toggleAddonInstalled: (pack: AddonPack) =>
      attempt(studio, async () => {
        const { disableAddonPack, installAddonPack } = await load();
        // Read after the loading, so the choice rests on the state at that moment.
        if (studio.state.addons.installed.includes(pack.metadata.id)) {
          disableAddonPack(pack.metadata.id);
          studio.pages.notify('Дополнение отключено. Уже добавленные слои сохранены.');
        } else {
          installAddonPack(pack);
          studio.pages.notify('Дополнение установлено. Откройте Shapes или Effects в редакторе.');
        }
      }),
    toggleAddonSaved: ({ metadata: { id } }: AddonPack) =>
      attempt(studio, async () => (await load()).setAddonSaved(id, !studio.state.addons.saved.includes(id))),
    exportAddonFile: (pack: AddonPack) =>
      attempt(studio, async () => {
        const file = new Blob([jsonFileText(pack)], { type: 'application/json' });
        await services.host.saveBlob(file, `${pack.metadata.id}.vuxplugin.json`);
        studio.pages.notify('Файл дополнения сохранён. Им можно поделиться и импортировать на другом устройстве.');
      }),
    removeAddon: (pack: AddonPack) =>
      attempt(studio, async () => {
        const { removeAddonPack } = await load();
        removeAddonPack(pack.metadata.id);
        // Reached only once the removal went through; a failure leaves the detail open.
        studio.pages.closeOverlay('addonDetail');
        studio.pages.notify('Импортированный пакет удалён. Слои в проектах сохранены.');
      }),
    toggleFigmaBridgeSaved(): void {
      const isFigmaBridgeSaved = !studio.state.isFigmaBridgeSaved;
      try {
        // Storage goes first: when it throws, the flag on screen stays as it was.
        storeFigmaBridgeSaved(services.storage, isFigmaBridgeSaved);
        store.setState({ isFigmaBridgeSaved });
      } catch {
        studio.pages.notify('Не удалось сохранить дополнение на устройстве.');
      }
    },
  };
}
