/*
 * Shows an add-on pack as a card with a coloured cover, a description, counts and buttons. The
 * cover opens the detail dialog with the pack itself, while the buttons switch it on or off, save
 * it or publish it right here. The card keeps no state: the installed and saved marks come from
 * the studio's lists of ids, so they follow a change made in the dialog as well.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { ShareNetworkIcon } from '@phosphor-icons/react/dist/csr/ShareNetwork';
import type { AddonPack } from '#extensions/addons';
import { translate, translateCount } from '#platform';
import { Button, classNames, IconButton, spokenName } from '#platform/ui';
import { addonDescription } from '../../studio/addons/listedAddons';
import { useStudio } from '../../studio/useStudio';
import styles from './AddonPackCard.module.css';

interface AddonPackCardProps {
  pack: AddonPack;
  /** Its place in the list, which gives it its colour. */
  position: number;
}

/** An add-on pack on this device. */
export function AddonPackCard({ pack, position }: AddonPackCardProps) {
  // The add-on actions are renamed to leave `addons` for the state read below.
  const { pages, addons: actions, community } = useStudio();
  const addons = useStudio((state) => state.addons);
  const { id, name, author } = pack.metadata;
  // Installed and saved are separate lists, so a pack can be in both, in one or in neither.
  const isInstalled = addons.installed.includes(id);
  const isSaved = addons.saved.includes(id);
  // This text tells the state, not what a press does. The spoken name therefore adds the action:
  // an installed pack called Waves passes "Installed" along with the word for switching it off and
  // "Waves".
  const installText = translate(isInstalled ? 'Installed' : 'Install');
  const saveLabel = isSaved ? 'Убрать из Saved' : 'Сохранить дополнение';
  // The colour repeats after four cards: positions 0 to 3 get classes 0 to 3, and position 5 gets
  // 1 again. The author and the installed mark on the cover are hidden from screen readers, since
  // the button has a label of its own. Effects and motions are counted together, so 2 and 3 of
  // them make 5 presets. Publishing is offered only for packs that aren't built in.
  return (
    <article>
      <button
        type="button"
        className={classNames(styles.cover, `kit-plugin-color-${position % 4}`)}
        aria-label={translate('О дополнении {v0}', { v0: name })}
        data-tooltip="false"
        onClick={() => pages.openOverlay('addonDetail', pack)}
      >
        <b>{name}</b>
        <span aria-hidden="true">{translate(author)}</span>
        {isInstalled && <small aria-hidden="true">{translate('Installed')}</small>}
      </button>
      <p className={styles.description}>{addonDescription(addons, pack)}</p>
      <p className={styles.counts}>
        {`${translateCount(pack.shapes.length, 'shapes')} · `}
        {translateCount(pack.effectPresets.length + pack.motionPresets.length, 'presets')}
      </p>
      <div className={styles.actions}>
        <Button
          aria-label={spokenName(installText, `${translate(isInstalled ? 'Отключить' : 'Установить')} ${name}`)}
          onClick={() => actions.toggleAddonInstalled(pack)}
        >
          {installText}
        </Button>
        {!addons.builtIn.includes(id) && (
          <IconButton
            label={translate('Опубликовать дополнение')}
            onClick={() => community.publishPackage('addon', pack)}
          >
            <ShareNetworkIcon />
          </IconButton>
        )}
        <IconButton
          label={translate(saveLabel)}
          aria-label={`${translate(saveLabel)} ${name}`}
          active={isSaved}
          onClick={() => actions.toggleAddonSaved(pack)}
        >
          <BookmarkSimpleIcon weight={isSaved ? 'fill' : 'regular'} />
        </IconButton>
      </div>
    </article>
  );
}
