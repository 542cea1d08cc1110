import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { useState } from 'react';
import { translate } from '#platform';
import { Button, Menu, MenuItem } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './ViewTools.module.css';

export function ViewMenu() {
  const { view } = useEditor();
  const [isOpen, setOpen] = useState(false);
  const { hasSelection, snapToGuides, snapToPixels } = useEditor((state) => ({
    hasSelection: state.selectedLayerId !== null || Boolean(state.selectedLayerIds?.length),
    snapToGuides: state.snapToGuides,
    snapToPixels: state.snapToPixels,
  }));
  const showing = (target: 'layers' | 'selection') => () => {
    view.fitView(target);
    setOpen(false);
  };
  return (
    <div className={styles.menu}>
      <Button
        kind="quiet"
        className={styles.named}
        icon={<EyeIcon />}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {translate('Вид')}
        <CaretDownIcon size={12} />
      </Button>
      {isOpen && (
        <Menu label={translate('Вид')} className={styles.list} onClose={() => setOpen(false)}>
          <MenuItem onClick={showing('layers')}>{translate('Показать всё содержимое')}</MenuItem>
          <MenuItem disabled={!hasSelection} onClick={showing('selection')}>
            {translate('Перейти к выделенному')}
          </MenuItem>
          <SnapItem label="Направляющие" isOn={snapToGuides} onToggle={view.toggleSnapToGuides} />
          <SnapItem label="Пиксели" isOn={snapToPixels} onToggle={view.toggleSnapToPixels} />
        </Menu>
      )}
    </div>
  );
}

function SnapItem({ label, isOn, onToggle }: { label: string; isOn: boolean; onToggle(): void }) {
  return (
    <MenuItem
      role="menuitemcheckbox"
      aria-checked={isOn}
      title={translate('Alt временно отключает привязки')}
      onClick={onToggle}
    >
      {translate(label)}
      <span aria-hidden="true" className={styles.mark}>
        {isOn ? '✓' : '—'}
      </span>
    </MenuItem>
  );
}
