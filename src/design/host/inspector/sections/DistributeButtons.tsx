import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';

/** Makes the gaps between three layers or more equal. */
export function DistributeButtons({ act, editor, nodes }: InspectedLayers) {
  const ids = nodes.map(({ id }) => id);
  const isDisabled = !editor.canDistributeNodes(ids);
  const distribute = (axis: 'horizontal' | 'vertical') => act(() => editor.distributeNodes(ids, axis));
  return (
    <div className={styles.pair}>
      <Button
        aria-label={translate('Распределить по горизонтали')}
        title={translate('Распределить по горизонтали')}
        disabled={isDisabled}
        onClick={() => distribute('horizontal')}
      >
        {translate('Распределить по X')}
      </Button>
      <Button
        aria-label={translate('Распределить по вертикали')}
        title={translate('Распределить по вертикали')}
        disabled={isDisabled}
        onClick={() => distribute('vertical')}
      >
        {translate('Распределить по Y')}
      </Button>
    </div>
  );
}
