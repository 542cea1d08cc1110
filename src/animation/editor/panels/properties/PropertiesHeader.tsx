/*
 * Draws the head of the properties panel: its title, a toggle for automatic keys and the button
 * for the composition's settings. The toggle holds no state of its own. It shows `autoKey` from
 * the editor's state and hands a click on to the screen operations.
 */
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { translate } from '#platform';
import { classNames, spokenName } from '#platform/ui';
import { CompositionSettingsButton } from '../../compositions/CompositionSettingsButton';
import { useEditor } from '../../useEditor';
import { PanelTitle } from '../PanelTitle';
import styles from './PropertiesHeader.module.css';

export function PropertiesHeader() {
  const { screen } = useEditor();
  // A read-only editor disables the toggle, which still shows whether `autoKey` is on.
  const { autoKey, isReadOnly } = useEditor(({ autoKey, isReadOnly }) => ({ autoKey, isReadOnly }));
  return (
    <header className={styles.header}>
      <PanelTitle>{translate('Свойства слоя')}</PanelTitle>
      <button
        type="button"
        className={classNames(styles.auto, autoKey && styles.on)}
        aria-pressed={autoKey}
        aria-label={spokenName('Auto', translate('Автоматические ключевые кадры'))}
        title={translate('Создавать ключевые кадры при изменении свойств')}
        disabled={isReadOnly}
        onClick={screen.toggleAutoKey}
      >
        <DiamondIcon weight={autoKey ? 'fill' : 'regular'} />
        <span>Auto</span>
      </button>
      <CompositionSettingsButton />
    </header>
  );
}
