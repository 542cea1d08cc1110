/*
 * Offers a menu that moves the view to the layers or the selection and switches two kinds of
 * snapping. What it shows comes from the editor's state, and its choices go to the editor's view.
 * The two moves run through the menu's closing wrapper, while the switches call the view directly.
 */
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { translate } from '#platform';
import { Button, MenuButton, MenuCheck, MenuItem } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './ViewTools.module.css';

export function ViewMenu() {
  const { view } = useEditor();
  // A selection is either one id or a list; a missing or empty list counts as none, which disables
  // the jump to it.
  const { hasSelection, snapToGuides, snapToPixels } = useEditor((state) => ({
    hasSelection: state.selectedLayerId !== null || Boolean(state.selectedLayerIds?.length),
    snapToGuides: state.snapToGuides,
    snapToPixels: state.snapToPixels,
  }));
  return (
    <MenuButton
      label={translate('Вид')}
      button={(opener) => (
        <Button kind="quiet" className={styles.named} icon={<EyeIcon />} {...opener}>
          {translate('Вид')}
          <CaretDownIcon size={12} />
        </Button>
      )}
    >
      {(closing) => (
        <>
          <MenuItem onClick={closing(() => view.fitView('layers'))}>{translate('Показать всё содержимое')}</MenuItem>
          <MenuItem disabled={!hasSelection} onClick={closing(() => view.fitView('selection'))}>
            {translate('Перейти к выделенному')}
          </MenuItem>
          <SnapItem label="Направляющие" isOn={snapToGuides} onToggle={view.toggleSnapToGuides} />
          <SnapItem label="Пиксели" isOn={snapToPixels} onToggle={view.toggleSnapToPixels} />
        </>
      )}
    </MenuButton>
  );
}

/**
 * Takes the label untranslated and translates it here, with one hint for both switches.
 */
function SnapItem({ label, isOn, onToggle }: { label: string; isOn: boolean; onToggle(): void }) {
  return (
    <MenuCheck isOn={isOn} title={translate('Alt временно отключает привязки')} onClick={onToggle}>
      {translate(label)}
    </MenuCheck>
  );
}
