import { compositionAsProject } from '#animation/document';
import { isSessionClosed } from '../collaboration/sessionState';
import type { AppliedPlan } from '../EditorRooms';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** Asks the assistant for changes of the edited composition. What the user accepts is one edit. */
export function AssistantSheet() {
  const editor = useEditor();
  // The panel is drawn again when its proposal may not fit any more.
  const { isReadOnly } = useEditor(({ isReadOnly, project, compositionId }) => ({
    isReadOnly,
    project,
    compositionId,
  }));
  const assistant = useScreens('assistant');
  if (!assistant) return null;
  const { AiAssistantPanel, takeAppliedAiProject } = assistant;

  const getCurrent = () => {
    const { project, compositionId, selectedLayerIds, selectedLayerId, time } = editor.state;
    return { project, compositionId, selectedLayerIds: selectedLayerIds ?? [selectedLayerId ?? []].flat(), time };
  };

  /** Throws what the panel shall tell. */
  const apply = (plan: AppliedPlan) => {
    const { project, compositionId, isReadOnly, closing } = editor.state;
    if (isReadOnly || closing || isSessionClosed(editor)) throw new Error('Только просмотр');
    const next = takeAppliedAiProject(project, plan, compositionId);
    const isApplied = editor.document.edit({
      label: 'Изменения ИИ',
      change: () => compositionAsProject(next, compositionId),
      selection: { selectedKeys: [] },
    });
    if (!isApplied) throw new Error('Не удалось применить изменения проекта.');
  };
  return (
    <AiAssistantPanel
      getCurrent={getCurrent}
      onApply={apply}
      unsent={unsentIn(editor)}
      onClose={editor.screen.closeSheet}
      readOnly={isReadOnly}
    />
  );
}

/** A request is often closed to choose its layer first. It ends with the project's editor. */
function unsentIn(editor: object): { text: string } {
  const unsent = unsentRequests.get(editor) ?? { text: '' };
  unsentRequests.set(editor, unsent);
  return unsent;
}

const unsentRequests = new WeakMap<object, { text: string }>();
