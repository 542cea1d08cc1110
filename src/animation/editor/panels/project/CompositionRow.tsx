import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import type { CompositionFrame } from '#animation/document';
import { translate } from '#app';
import { useEditor } from '../../useEditor';
import { ContentRow } from './ContentRow';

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
    <ContentRow
      icon={<FilmSlateIcon />}
      notes={[`${width} × ${height} · ${duration} ${translate('сек')} · ${fps} fps`]}
      isChosen={isEdited}
      aria-current={isEdited}
      onClick={() => document.openComposition(id, true)}
    >
      {name}
    </ContentRow>
  );
}
