/*
 * Heads the open panel with its title and a button that goes back through `closePanel`. What
 * stands beside the title depends on the panel: effects get a layer picker and the add-ons sheet,
 * the others a line naming what they work on.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { LayerSelect } from '#animation/timeline/ui';
import { translate } from '#platform';
import { IconButton, passFocusOn } from '#platform/ui';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { useEditor } from '../useEditor';
import { selectLayerForEffects } from './effects/selectLayerForEffects';
import styles from './PanelHeading.module.css';
import { sidePanels } from './sidePanels';

/** Says which panel has taken the timeline's place, and leads back to it. */
export function PanelHeading() {
  const editor = useEditor();
  // The project tab counts only while the layers panel is open, as `projectPanelTab` may keep its
  // value under other panels.
  const { panel, isProject, layer, view } = useEditor((state) => ({
    panel: state.activePanel,
    isProject: state.activePanel === 'layers' && state.projectPanelTab === 'project',
    layer: selectedLayerOf(state),
    view: state.view,
  }));
  if (panel === 'timeline') return null;
  // The line names the selected layer; on the project tab, or without a named layer, it shows the
  // view's title.
  return (
    <header ref={passFocusOn} className={styles.heading}>
      <IconButton label={translate('Вернуться к таймлайну')} onClick={editor.screen.closePanel}>
        <CaretLeftIcon />
      </IconButton>
      {/* The panel's tabs say it, too. */}
      <h2 className={panel === 'layers' ? 'unseen' : undefined}>
        {translate(isProject ? 'Проект' : sidePanels[panel].title)}
      </h2>
      {panel === 'effects' ? (
        <>
          <LayerSelect layer={layer} view={view} onSelectLayer={(layerId) => selectLayerForEffects(editor, layerId)} />
          <IconButton label={translate('Дополнения')} onClick={() => editor.screen.openSheet('addons')}>
            <PuzzlePieceIcon />
          </IconButton>
        </>
      ) : (
        <p>{(!isProject && layer?.name) || view.title}</p>
      )}
    </header>
  );
}
