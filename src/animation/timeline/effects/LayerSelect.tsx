/*
 * Offers the layers of a composition in a select field and reports the chosen id to the owner. The
 * list runs opposite to view.layers, and names carry a mark for locked or hidden layers.
 */
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import styles from './EffectsPanel.module.css';
import type { EffectsPanelOwner, ShownInEffectsPanel } from './EffectsPanelOwner';

type LayerSelectProps = Pick<ShownInEffectsPanel, 'layer' | 'view'> & Pick<EffectsPanelOwner, 'onSelectLayer'>;

/** Chooses the layer whose effects show, the topmost first. */
export function LayerSelect({ layer, view, onSelectLayer }: LayerSelectProps) {
  const options = view.layers.toReversed().map(({ id, name, locked, visible }) => {
    // Locked goes before hidden: a layer that is both is marked as locked only.
    const state = locked ? translate('· заблокирован') : visible ? '' : translate('· скрыт');
    return { id, name: state ? `${name} ${state}` : name };
  });
  // The prompt to choose a layer is in the list only while none is chosen.
  return (
    <SelectField
      aria-label={translate('Слой для эффектов')}
      className={styles.layer}
      options={layer ? options : [{ id: '', name: translate('Выберите слой') }, ...options]}
      value={layer?.id ?? ''}
      onChange={(id) => id && onSelectLayer(id)}
    />
  );
}
