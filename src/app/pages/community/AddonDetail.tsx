import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { findMotionPreset } from '#animation/document';
import type { AddonPack } from '#extensions/addons';
import { translate } from '#platform';
import { Button, ModalDialog } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import styles from './AddonDetail.module.css';

/** What an add-on pack holds, and what can be done with it. */
export function AddonDetail({ about: pack }: { about: AddonPack }) {
  const { pages, addons: actions } = useStudio();
  const addons = useStudio((state) => state.addons);
  const { id, name, author, version, description } = pack.metadata;
  const isSaved = addons.saved.includes(id);
  return (
    <ModalDialog title={name} onClose={() => pages.closeOverlay('addonDetail')}>
      <div className={styles.maker}>
        <PackageIcon size={28} />
        <span>
          <b>{translate(author)}</b>
          {`${translate('Version')} ${version}`}
        </span>
      </div>
      <p>{description}</p>
      <Part heading="Shapes ·" names={pack.shapes.map((shape) => shape.name)} />
      <Part
        heading="Effects ·"
        names={pack.effectPresets.map((preset) => preset.name)}
        note="Эффекты подходят для видео, PNG и SVG. Для векторных Lottie/TGS их нужно отключить."
      />
      <Part
        heading="Motion ·"
        names={pack.motionPresets.map((preset) => translate(findMotionPreset(preset)?.name ?? preset))}
      />
      <div className={styles.actions}>
        <Button kind="main" onClick={() => actions.toggleAddonInstalled(pack)}>
          {translate(addons.installed.includes(id) ? 'Отключить дополнение' : 'Установить дополнение')}
        </Button>
        <Button
          icon={<BookmarkSimpleIcon weight={isSaved ? 'fill' : 'regular'} />}
          onClick={() => actions.toggleAddonSaved(pack)}
        >
          {translate(isSaved ? 'Убрать из Saved' : 'Сохранить в Saved')}
        </Button>
        <Button icon={<FileArrowDownIcon />} onClick={() => actions.exportAddonFile(pack)}>
          {translate('Экспорт .vuxplugin.json')}
        </Button>
        {!addons.builtIn.includes(id) && (
          <Button kind="danger" icon={<TrashIcon />} onClick={() => actions.removeAddon(pack)}>
            {translate('Удалить пакет с устройства')}
          </Button>
        )}
      </div>
    </ModalDialog>
  );
}

/** One kind of content, unless the pack has none. */
function Part({ heading, names, note }: { heading: string; names: string[]; note?: string }) {
  if (!names.length) return null;
  return (
    <section className={styles.part}>
      <h3>{`${translate(heading)} ${names.length}`}</h3>
      <p>{names.join(' · ')}</p>
      {note && <small>{translate(note)}</small>}
    </section>
  );
}
