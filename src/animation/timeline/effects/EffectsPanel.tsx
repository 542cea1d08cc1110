import { useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { EffectCatalog, motionPresets } from '#animation/document';
import { translate } from '#platform';
import { Tabs } from '#platform/ui';
import { EffectCatalogue } from './catalogue/EffectCatalogue';
import { MotionCatalogue } from './catalogue/MotionCatalogue';
import { createEffectsPanel } from './createEffectsPanel';
import { EffectStack } from './EffectStack';
import styles from './EffectsPanel.module.css';
import type { EffectsPanelProps } from './EffectsPanelProps';
import { LayerSelect } from './LayerSelect';

/** Effects, looks and motions to put on a layer, and the effects that it has. */
export function EffectsPanel(props: EffectsPanelProps) {
  const { layer, prefersRecipes, hasHeading } = props;
  return (
    // The page body, so that pictures are drawn a little before they come into view.
    <section data-page-body aria-label={translate('Эффекты')} className={styles.panel}>
      {!hasHeading && (
        <header className={styles.header}>
          <LayerSelect {...props} />
        </header>
      )}
      {layer?.locked && <p className={styles.note}>{translate('Слой заблокирован')}</p>}
      <EffectsOfLayer key={`${layer?.id} ${prefersRecipes}`} {...props} />
    </section>
  );
}

function EffectsOfLayer(props: EffectsPanelProps) {
  const [panel] = useState(() => createEffectsPanel(props));
  // At once, for the components below.
  panel.input = props;
  const tab = useStore(panel.store, (state) => state.tab);
  const tabs = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab begins at its top
  useLayoutEffect(() => {
    tabs.current?.closest('section')?.scrollTo(0, 0);
  }, [tab]);
  const counts = {
    visual: EffectCatalog.length,
    motion: motionPresets.length,
    stack: props.layer?.effects?.length ?? 0,
  };
  const Tab = tabParts[tab];
  return (
    <>
      <div ref={tabs} className={styles.tabs}>
        <Tabs
          label={translate('Раздел эффектов')}
          tabs={tabNames.map(({ id, name }) => ({ id, name: `${translate(name)} ${counts[id]}` }))}
          chosen={tab}
          onChoose={panel.showTab}
        />
      </div>
      <Tab panel={panel} />
    </>
  );
}

const tabNames = [
  { id: 'visual', name: 'Обработка' },
  { id: 'motion', name: 'Движение' },
  { id: 'stack', name: 'На слое' },
] as const;

const tabParts = { visual: EffectCatalogue, motion: MotionCatalogue, stack: EffectStack };
