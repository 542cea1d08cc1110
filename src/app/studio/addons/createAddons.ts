import { translate } from '#platform';
import { attempt } from '../failures';
import { checkFileSize } from '../imports/checkFileSize';
import type { AddonPack } from '../rooms/ExtensionsRoom';
import type { AddonOperations, Studio } from '../Studio';
import { storeFigmaBridgeSaved } from './figmaBridge';

/** The add-on packs on this device. The extensions keep them and announce every change, which brings the new catalogue here. */
export function createAddons(studio: Studio): AddonOperations {
  const { store, services, rooms } = studio;
  const load = () => rooms.load('extensions');

  async function importAddonFile(file: File): Promise<void> {
    checkFileSize(file, 1_000_000, 'Дополнение больше 1 МБ.');
    const { parseAddonPack, installAddonPack } = await load();
    const pack = installAddonPack(parseAddonPack(await file.text()));
    studio.pages.openOverlay('addonDetail', pack);
    store.setState({ communitySection: 'addons', communityTab: 'yours' });
    await studio.pages.showPage('community');
    studio.pages.notify(
      translate('«{v0}» установлен. Фигуры и пресеты доступны в редакторе.', { v0: pack.metadata.name }),
    );
  }

  async function toggleAddonInstalled(pack: AddonPack): Promise<void> {
    const { disableAddonPack, installAddonPack } = await load();
    if (studio.state.addons.installed.includes(pack.metadata.id)) {
      disableAddonPack(pack.metadata.id);
      studio.pages.notify('Дополнение отключено. Уже добавленные слои сохранены.');
    } else {
      installAddonPack(pack);
      studio.pages.notify('Дополнение установлено. Откройте Shapes или Effects в редакторе.');
    }
  }

  async function exportAddonFile(pack: AddonPack): Promise<void> {
    const file = new Blob([JSON.stringify(pack, null, 2)], { type: 'application/json' });
    await services.host.saveBlob(file, `${pack.metadata.id}.vuxplugin.json`);
    studio.pages.notify('Файл дополнения сохранён. Им можно поделиться и импортировать на другом устройстве.');
  }

  async function removeAddon(pack: AddonPack): Promise<void> {
    const { removeAddonPack } = await load();
    removeAddonPack(pack.metadata.id);
    studio.pages.closeOverlay('addonDetail');
    studio.pages.notify('Импортированный пакет удалён. Слои в проектах сохранены.');
  }

  return {
    importAddonFile: (file) => attempt(studio, () => file && importAddonFile(file)),
    toggleAddonInstalled: (pack) => attempt(studio, () => toggleAddonInstalled(pack)),
    toggleAddonSaved: ({ metadata: { id } }) =>
      attempt(studio, async () => (await load()).setAddonSaved(id, !studio.state.addons.saved.includes(id))),
    exportAddonFile: (pack) => attempt(studio, () => exportAddonFile(pack)),
    removeAddon: (pack) => attempt(studio, () => removeAddon(pack)),
    toggleFigmaBridgeSaved() {
      const isFigmaBridgeSaved = !studio.state.isFigmaBridgeSaved;
      try {
        storeFigmaBridgeSaved(services.storage, isFigmaBridgeSaved);
        store.setState({ isFigmaBridgeSaved });
      } catch {
        studio.pages.notify('Не удалось сохранить дополнение на устройстве.');
      }
    },
  };
}
