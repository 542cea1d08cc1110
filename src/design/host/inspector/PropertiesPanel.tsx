/*
 * Shows one of two views in a side panel: the properties of the selection or the variables of the
 * design. The parent holds which view is shown and whether the panel is open; this component only
 * reports wishes through its callbacks. On each render the selection is read anew from the editor
 * and handed to the inspector, together with edits that live as long as the panel. With nothing
 * selected, the frame form and the page colour take the inspector's place.
 */
import { SlidersIcon } from '@phosphor-icons/react/dist/csr/Sliders';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { useState } from 'react';
import { generateId } from '#basics';
import type { Editor } from '#design/editor';
import { colorToHex, parseColor } from '#design/scene';
import { translate } from '#platform';
import { ColorField, remembered } from '#platform/ui';
import { SidePanel } from '../panels/SidePanel';
import { showGrowth } from '../panels/showGrowth';
import type { DesignShell } from '../shell/createDesignShell';
import { isPhoneLayout } from '../shell/phoneLayout';
import { useEditorRefresh } from '../shell/useEditorRefresh';
import { createLayerEdits } from './createLayerEdits';
import { FrameCreator, type FrameRequest } from './FrameCreator';
import { inspectLayers } from './InspectedLayers';
import { Inspector } from './Inspector';
import styles from './PropertiesPanel.module.css';
import { Section } from './Section';
import { VariablesPanel } from './variables/VariablesPanel';

interface PropertiesPanelProps {
  shell: DesignShell;
  editor: Editor;
  /** On a phone, where it lies over the canvas. */
  isOpen: boolean;
  onClose(): void;
  showsVariables: boolean;
  onShowVariables(shows: boolean): void;
}

/** What the selected layers are like, and the variables of the design. */
export const PropertiesPanel = remembered((panel: PropertiesPanelProps) => {
  const { shell, editor, isOpen, onClose, showsVariables, onShowVariables } = panel;
  useEditorRefresh(editor);
  // Made once, on the first render, so all later renders hand the sections the same edits. Another
  // shell in the props would not replace them.
  const [edits] = useState(() => createLayerEdits(shell));
  // The first is the title of the view that is shown, the second names the button that leads to
  // the other.
  const [title, otherTitle] = showsVariables ? ['Переменные', 'Свойства'] : ['Свойства', 'Переменные'];
  const other = {
    title: translate(otherTitle),
    icon: showsVariables ? <SlidersHorizontalIcon /> : <SlidersIcon />,
    onShow: () => onShowVariables(!showsVariables),
  };

  // Serves typed and preset sizes alike. Closing the panel comes last, when the frame has been
  // asked for.
  function createFrame(frame: FrameRequest): void {
    // The frame is shown where the panel was, too.
    shell.coverBoard(false);
    shell.createFrame(frame);
    onClose();
  }

  // null when nothing is selected. With the frame tool active and a layer selected, both the frame
  // form and the inspector are shown.
  const layers = inspectLayers(editor, shell.act, edits);
  // `isOpen` matters only in the phone layout; elsewhere the panel counts as shown in any case.
  // The fill and stroke sections get this as `hasHandles`.
  const isShown = isOpen || !isPhoneLayout();
  return (
    <SidePanel
      label={translate('Свойства')}
      title={translate(title)}
      other={other}
      isOpen={isOpen}
      onClose={onClose}
      onChange={showGrowth}
      onClick={showGrowth}
    >
      {/* Each begins at its top. */}
      <div key={title} className={styles.body}>
        {showsVariables ? (
          <VariablesPanel editor={editor} act={shell.act} />
        ) : (
          <>
            {(!layers || editor.state.activeTool === 'FRAME') && <FrameCreator onCreate={createFrame} />}
            {layers ? <Inspector layers={layers} isShown={isShown} /> : <PageSection editor={editor} act={shell.act} />}
          </>
        )}
      </div>
    </SidePanel>
  );
});

/**
 * Stands in for the inspector when no layer is selected. Previews of one pick carry the same key
 * and so join into one step; `onDone` makes a new id, and the next pick begins a step of its own.
 */
function PageSection({ editor, act }: { editor: Editor; act: DesignShell['act'] }) {
  /** All colours on the way through the picker are one step. */
  const [pick, setPick] = useState(generateId);
  // The page's id is part of that key, so colours set on two pages don't join even under the same
  // pick.
  const { pageColor, currentPageId } = editor.state;
  return (
    <Section title={translate('Страница')}>
      <ColorField
        label={translate('Цвет страницы')}
        value={colorToHex(pageColor)}
        onPreview={(hex) =>
          act(() =>
            editor.recordStep(
              'Set page color',
              () => editor.setPageColor(parseColor(hex)),
              `page color ${currentPageId} ${pick}`,
            ),
          )
        }
        onDone={() => setPick(generateId())}
      />
    </Section>
  );
}
