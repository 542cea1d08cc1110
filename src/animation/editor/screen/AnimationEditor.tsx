import { NotedSteps } from '#animation/timeline/ui';
import { translate } from '#platform';
import type { AnimationEditorProps } from '../AnimationEditorProps';
import type { VariantEditorProps } from '../collaboration/SharedPanelProps';
import { EditorProvider, useEditor } from '../useEditor';
import { useNewEditor } from '../useNewEditor';
import { EditorScreen } from './EditorScreen';

/** Edits the host's project for as long as it stands on the page. */
export function AnimationEditor(props: AnimationEditorProps) {
  const editor = useNewEditor(props);
  return (
    <EditorProvider value={editor}>
      <NotedSteps value={editor.document.noteSteps}>
        <EditorScreen VariantEditor={VariantEditor} />
      </NotedSteps>
    </EditorProvider>
  );
}

/** An editor within the editor: what it makes of a variant is kept in `latest`, and goes nowhere else. */
function VariantEditor({ project, property, latest, notify, onClose }: VariantEditorProps) {
  const { services } = useEditor();
  const refuseLayers = () => notify('Добавление слоёв недоступно для варианта одного слоя.');
  return (
    <AnimationEditor
      embedded
      soleProperty={property}
      rooms={services.rooms}
      initial={project}
      user={null}
      saving={translate('Изменения варианта')}
      snapshotRef={latest}
      onSave={async () => {}}
      onFlushLocal={async () => {}}
      onClose={onClose}
      onMakeCollaborative={() => {}}
      onLocalCopy={() => {}}
      onPublish={() => notify('Сначала сохраните вариант.')}
      onImport={refuseLayers}
      onImportFigma={refuseLayers}
      notify={notify}
    />
  );
}
