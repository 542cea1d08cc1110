/*
 * Lets the user drag the selected layer's `sides` between 3 and 12, with the whole drag as one
 * undo step.
 */
import { JellySlider } from '#animation/timeline/ui';
import { translate } from '#platform';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import styles from './SidesSlider.module.css';
import { useLiveEdit } from './useLiveEdit';

/** The corners of a polygon, or the points of a star. */
export function SidesSlider() {
  const sides = useEditor((state) => selectedLayerOf(state)?.sides ?? 3);
  // `end` may come twice for one drag, on release and again on blur. The second call finds no edit
  // begun and does nothing.
  const { change, end } = useLiveEdit('Вершины');
  return (
    <label className={styles.row}>
      <span>
        {translate('Вершины')} <output>{sides}</output>
      </span>
      <JellySlider
        aria-label={translate('Вершины')}
        min={3}
        max={12}
        value={sides}
        onChange={({ target }) => change((layer) => ({ ...layer, sides: Number(target.value) }))}
        onPointerUp={end}
        onKeyUp={end}
        onBlur={end}
      />
    </label>
  );
}
