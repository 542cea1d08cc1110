/*
 * Shows the menu of a key while the timeline's store holds a `keyMenu`: the reference of the key
 * and the place to open at. `PropertyKey` writes that state and closing sets it back to null. In
 * between, the keys that are meant are worked out from the reference, and the items pass them to
 * the owner's operations.
 */
import type { EasingName } from '#animation/document';
import { formatShortcut, translate } from '#platform';
import { MenuAt, MenuItem } from '#platform/ui';
import type { TimelineState } from '../panel/TimelineState';
import { useOwner, useTimeline } from '../panel/useTimeline';
import styles from './KeyMenu.module.css';

/** What can be done with the key under the pointer, or with all selected ones when it is among them. */
export function KeyMenu() {
  const menu = useTimeline((state) => state.keyMenu);
  return menu && <OpenKeyMenu menu={menu} />;
}

/**
 * A component of its own, so that the owner's whole input is read only while a menu is open.
 */
function OpenKeyMenu({ menu: { ref, ...place } }: { menu: NonNullable<TimelineState['keyMenu']> }) {
  const { keyDrag, modes, store } = useTimeline();
  const { onGraphTrackChange, ...owner } = useOwner((input) => input);
  // With three keys selected and the menu on one of them, `targets` has three and the delete item
  // ends in " (3)". On a key outside the selection it has that one alone, and no number is shown.
  const targets = keyDrag.batchOf(ref);

  // Easing, hold, duplicating and deleting take all `targets`; copying and the graph take only the
  // key that the menu was opened on. `onGraphTrackChange` is not called here: it only tells
  // whether the graph item is enabled.
  return (
    <MenuAt {...place} label={translate('Меню ключевого кадра')} onClose={() => store.setState({ keyMenu: null })}>
      {easings.map(({ label, easing, shortcut }) => (
        <MenuItem
          key={easing}
          disabled={!owner.onEaseKeys}
          onClick={() => owner.onEaseKeys?.(targets, easing)}
          {...(shortcut && { shortcut: formatShortcut(shortcut) })}
        >
          {translate(label)}
        </MenuItem>
      ))}
      <MenuItem disabled={!owner.onToggleKeyHold} onClick={() => owner.onToggleKeyHold?.(targets)}>
        {translate('Переключить Hold')}
      </MenuItem>
      <hr className={styles.separator} />
      <MenuItem disabled={!onGraphTrackChange} onClick={() => modes.openProperty(ref.layerId, ref.property, true)}>
        {translate('Открыть график кривых')}
      </MenuItem>
      <MenuItem disabled={!owner.onCopyKey} onClick={() => owner.onCopyKey?.(ref)}>
        {translate('Копировать ключ')}
      </MenuItem>
      <MenuItem disabled={!owner.onDuplicateKeys} onClick={() => owner.onDuplicateKeys?.(targets)}>
        {translate('Дублировать ключ')}
      </MenuItem>
      <MenuItem dangerous disabled={!owner.onDeleteKeys} onClick={() => owner.onDeleteKeys?.(targets)}>
        {translate('Удалить ключ')}
        {targets.length > 1 && ` (${targets.length})`}
      </MenuItem>
    </MenuAt>
  );
}

/**
 * The labels are keys for `translate`, which is called when the menu is drawn and not here.
 */
const easings: { label: string; easing: EasingName; shortcut?: string }[] = [
  { label: 'Линейный', easing: 'linear' },
  { label: 'Easy Ease', easing: 'ease-in-out', shortcut: 'F9' },
  { label: 'Easy Ease In', easing: 'ease-in', shortcut: 'Shift+F9' },
  { label: 'Easy Ease Out', easing: 'ease-out' },
];
