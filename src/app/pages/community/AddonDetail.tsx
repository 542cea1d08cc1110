/*
 * Shows one add-on pack in a dialog: its maker, description and content, and buttons to save,
 * export, install or remove it. Whether it is installed, saved or built in is looked up by id in
 * the studio state, while the changes go through the studio's add-on actions. The content is
 * listed by kind, and its words may first have to come from the editor room. Removal goes through
 * a second dialog that is local to this one.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { FileArrowDownIcon } from '@phosphor-icons/react/dist/csr/FileArrowDown';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { useState } from 'react';
import { findMotionPreset } from '#animation/document';
import type { AddonPack } from '#extensions/addons';
import { translate } from '#platform';
import { Button, DeletionDialog, DialogActions, ModalDialog } from '#platform/ui';
import { addonDescription } from '../../studio/addons/listedAddons';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import styles from './AddonDetail.module.css';

/** What an add-on pack holds, and what can be done with it. */
export function AddonDetail({ about: pack }: { about: AddonPack }) {
  // Renamed, since the state read on the next line has the name `addons` too: one holds what can
  // be done, the other what is so.
  const { pages, addons: actions } = useStudio();
  const addons = useStudio((state) => state.addons);
  const { id, name, author, version } = pack.metadata;
  // True while the user is asked to confirm the removal. Nothing is removed until that dialog
  // calls `onDelete`.
  const [isLeaving, setLeaving] = useState(false);
  const isSaved = addons.saved.includes(id);
  // A built-in pack can be switched off but not removed, and its names are translated.
  const isBuiltIn = addons.builtIn.includes(id);
  // The content is given for three cases: wrapped in the `wordless` style while the editor room
  // loads, and plain both once it is there and when it can't be loaded. A failure thus leaves the
  // list readable instead of hiding it. The loaded screens themselves aren't used, only the fact
  // that the room has arrived.
  return (
    <ModalDialog title={name} onClose={() => pages.closeOverlay('addonDetail')}>
      <div className={styles.maker}>
        <PackageIcon size={28} />
        <span>
          <b>{translate(author)}</b>
          {`${translate('Version')} ${version}`}
        </span>
      </div>
      <p>{addonDescription(addons, pack)}</p>
      {/* The editor has the words for its shapes and movements. */}
      <RoomPart
        room="editor"
        instead={<Content pack={pack} isBuiltIn={isBuiltIn} />}
        meanwhile={
          <div className={styles.wordless}>
            <Content pack={pack} isBuiltIn={isBuiltIn} />
          </div>
        }
      >
        {() => <Content pack={pack} isBuiltIn={isBuiltIn} />}
      </RoomPart>
      <div className={styles.actions}>
        <Button
          icon={<BookmarkSimpleIcon weight={isSaved ? 'fill' : 'regular'} />}
          onClick={() => actions.toggleAddonSaved(pack)}
        >
          {translate(isSaved ? 'Убрать из Saved' : 'Сохранить в Saved')}
        </Button>
        <Button icon={<FileArrowDownIcon />} onClick={() => actions.exportAddonFile(pack)}>
          {translate('Экспорт .vuxplugin.json')}
        </Button>
      </div>
      <DialogActions>
        {!isBuiltIn && (
          <Button kind="danger" icon={<TrashIcon />} onClick={() => setLeaving(true)}>
            {translate('Удалить пакет с устройства')}
          </Button>
        )}
        <Button kind="main" onClick={() => actions.toggleAddonInstalled(pack)}>
          {translate(addons.installed.includes(id) ? 'Отключить дополнение' : 'Установить дополнение')}
        </Button>
      </DialogActions>
      {isLeaving && (
        <DeletionDialog
          title={translate('Удалить пакет с устройства')}
          onDelete={() => actions.removeAddon(pack)}
          onClose={() => setLeaving(false)}
        >
          <p>
            {translate(
              'Удалить «{name}»? Добавленные из него слои в проектах сохранятся, сам пакет вернёт только его файл.',
              { name },
            )}
          </p>
        </DeletionDialog>
      )}
    </ModalDialog>
  );
}

/**
 * Shapes and effects bring their own names, but a motion preset is only an id. Its name is looked
 * up among the known presets and translated whoever made the pack; an unknown id is shown as it
 * is, if it has no translation.
 */
function Content({ pack, isBuiltIn }: { pack: AddonPack; isBuiltIn: boolean }) {
  // Names in a pack that isn't built in are shown exactly as written, so that one which happens to
  // match a text of the app isn't translated.
  const shown = ({ name }: { name: string }) => (isBuiltIn ? translate(name) : name);
  return (
    <>
      <Part heading="Shapes ·" names={pack.shapes.map(shown)} />
      <Part
        heading="Effects ·"
        names={pack.effectPresets.map(shown)}
        note="Эффекты подходят для видео, PNG и SVG. Для векторных Lottie/TGS их нужно отключить."
      />
      <Part
        heading="Motion ·"
        names={pack.motionPresets.map((preset) => translate(findMotionPreset(preset)?.name ?? preset))}
      />
    </>
  );
}

/** One kind of content, unless the pack has none. */
function Part({ heading, names, note }: { heading: string; names: string[]; note?: string }) {
  // Without this an empty list would leave a heading with the count 0 above an empty paragraph.
  if (!names.length) return null;
  // The headings end in a dot for the count to follow: three names A, B and C give "Shapes · 3"
  // and below it "A · B · C", before translation.
  return (
    <section className={styles.part}>
      <h3>{`${translate(heading)} ${names.length}`}</h3>
      <p>{names.join(' · ')}</p>
      {note && <small>{translate(note)}</small>}
    </section>
  );
}
