/*
 * Shows the sections of properties for the selected layer in one scrolling column, or an empty
 * state when no layer is selected. The tabs don't swap the content: choosing one asks the screen
 * to reveal that section, and the chosen tab comes from the hook that also takes the column's
 * scroll events. A locked layer or a read-only editor disables the inputs but leaves the tabs
 * usable.
 */
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { ShapesIcon } from '@phosphor-icons/react/dist/csr/Shapes';
import { Fragment } from 'react';
import { translate } from '#platform';
import { Button, EmptyState, Tabs } from '#platform/ui';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { useArrangement } from '../screen/useArrangement';
import { useEditor } from '../useEditor';
import styles from './PropertiesPanel.module.css';
import { AppearanceSection } from './properties/AppearanceSection';
import { LayerNameInput } from './properties/LayerNameInput';
import { PathSection } from './properties/PathSection';
import { PropertiesHeader } from './properties/PropertiesHeader';
import { TimingSection } from './properties/TimingSection';
import { TransformSection } from './properties/TransformSection';
import { useSections } from './properties/useSections';

/** Everything that the selected layer is made of, as values to type. */
export function PropertiesPanel() {
  const { screen } = useEditor();
  // A selected id without a layer in the view counts as no selection, so the panel decides by the
  // layer that was found.
  const { layerId, isLocked, isReadOnly } = useEditor((state) => {
    const layer = selectedLayerOf(state);
    return { layerId: layer?.id, isLocked: layer?.locked ?? false, isReadOnly: state.isReadOnly };
  });
  const { setContent, section, onScroll } = useSections();
  // Both cases disable the fields, but only a locked layer gets the note about it.
  const isFixed = isLocked || isReadOnly;
  // Stacked, the name input moves into the scrolling column; otherwise it stays in place above the
  // tabs.
  const isStacked = useArrangement() === 'stacked';
  // The layer's id is the key, so choosing another layer mounts all fields afresh and nothing half
  // typed is carried over. The transform section stands outside the disabled fieldsets and
  // therefore gets the flag itself.
  return (
    <section className={styles.panel} aria-label={translate('Свойства слоя')}>
      <PropertiesHeader />
      {layerId ? (
        <Fragment key={layerId}>
          {!isStacked && (
            <fieldset className={styles.group} disabled={isFixed}>
              <LayerNameInput />
            </fieldset>
          )}
          {isLocked && (
            <p className={styles.locked}>
              <LockSimpleIcon weight="fill" />
              {translate('Слой заблокирован')}
            </p>
          )}
          <Tabs
            label={translate('Разделы свойств')}
            className={styles.tabs}
            tabs={sections.map(({ id, name }) => ({ id, name: translate(name) }))}
            chosen={section}
            onChoose={screen.revealPropertySection}
          />
          <div ref={setContent} className={styles.content} onScroll={onScroll}>
            {isStacked && (
              <fieldset className={styles.group} disabled={isFixed}>
                <LayerNameInput />
              </fieldset>
            )}
            <TransformSection isFixed={isFixed} />
            <fieldset className={styles.group} disabled={isFixed}>
              <AppearanceSection />
              <PathSection />
              <TimingSection />
            </fieldset>
          </div>
        </Fragment>
      ) : (
        <EmptyState
          title={translate('Выберите слой')}
          text={translate('Позиция, цвет, контур и ключевые кадры появятся здесь.')}
        >
          <Button kind="quiet" icon={<ShapesIcon />} disabled={isReadOnly} onClick={() => screen.openSheet('shapes')}>
            {translate('Добавить фигуру')}
          </Button>
        </EmptyState>
      )}
    </section>
  );
}

/**
 * The names are translated at each rendering, not here. The path section has no tab of its own and
 * lies between the last two.
 */
const sections = [
  { id: 'transform', name: 'Трансформация' },
  { id: 'fill', name: 'Оформление' },
  { id: 'timing', name: 'Время слоя' },
];
