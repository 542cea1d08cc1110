import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import type { CompositionFrame } from '#animation/document';
import { numberText, translate } from '#platform';
import { useEditor } from '../../useEditor';
import { PanelRow } from '../PanelRow';

interface CompositionRowProps {
  /** null for the main composition. */
  id: string | null;
  name: string;
  frame: CompositionFrame;
}

export function CompositionRow({ id, name, frame }: CompositionRowProps) {
  const { document } = useEditor();
  const isEdited = useEditor(({ compositionId }) => compositionId === id);
  const { width, height, duration, fps } = frame;
  return (
    <PanelRow
      icon={<FilmSlateIcon />}
      notes={[`${width} × ${height} · ${numberText(duration)} ${translate('сек')} · ${fps} fps`]}
      isChosen={isEdited}
      aria-current={isEdited}
      // The first click of two brings the path above the canvas, and so another row under the pointer.
      onClick={({ detail }) => detail < 2 && document.openComposition(id, true)}
    >
      {name}
    </PanelRow>
  );
}
