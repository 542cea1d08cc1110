/*
 * Leads an open work through its stages: the placeholder while the editor's code loads, then the
 * editor itself, wrapped so that it waits for the newest state of the project. The error boundary
 * encloses all of this and is keyed by the project's id, so another project gets a new editor and
 * is not met by the former one's fault.
 */
import { WarningIcon } from '@phosphor-icons/react/dist/csr/Warning';
import { useMemo } from 'react';
import { translate } from '#platform';
import { Button, EmptyState, ErrorBoundary } from '#platform/ui';
import type { OpenWork } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { Loaded } from '../Loaded';
import { ComingEditor } from './ComingEditor';
import { editorRooms } from './editorRooms';
import styles from './OpenProject.module.css';
import { SharedPanel } from './SharedPanel';
import { UntilNewest } from './UntilNewest';

/** The open project in the editor, made anew for each project. A fault in there leads back to the pages. */
export function OpenProject({ work }: { work: OpenWork }) {
  const { rooms, editor } = useStudio();
  // Kept between renders, so the editor receives the same object as long as the studio's rooms are
  // the same.
  const shown = useMemo(() => editorRooms(rooms), [rooms]);
  const saveStatus = useStudio((state) => state.saveStatus);
  const user = useStudio(({ account }) => account.user);
  // Only shared work has a session. Without one, both the collaboration and its panel are left out
  // of the editor's props.
  const { project, session } = work;
  return (
    <ErrorBoundary key={project.id} fallback={() => <Failure />}>
      <Loaded load={rooms.loaderOf('editor')} meanwhile={<ComingEditor project={project} />}>
        {({ AnimationEditor }) => (
          <UntilNewest project={project}>
            <AnimationEditor
              {...editor}
              initial={project}
              {...(session && { collaboration: session, SharedPanel })}
              user={user}
              rooms={shown}
              saving={translate(saveStatus)}
            />
          </UntilNewest>
        )}
      </Loaded>
    </ErrorBoundary>
  );
}

/**
 * Uses nothing of the project, whose content may be what caused the fault; it needs only the way
 * to close it.
 */
function Failure() {
  const { editor } = useStudio();
  return (
    <main className={styles.failure}>
      <EmptyState
        icon={<WarningIcon />}
        title={translate('Не удалось показать проект')}
        text={translate('Он остаётся среди ваших проектов. Оттуда можно сохранить его файл.')}
      >
        <Button onClick={editor.onClose}>{translate('К проектам')}</Button>
      </EmptyState>
    </main>
  );
}
