/*
 * Plays one project on a stage of its own, with a close button and the project's menu above it.
 * Closing can come from the button or from an event of the surroundings, and both take the same
 * path through the editor service.
 */
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useEffect } from 'react';
import type { AnimationProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { IconButton } from '../../pieces/IconButton';
import { useStudio } from '../../studio/useStudio';
import { ProjectActions } from '../cards/ProjectActions';
import styles from './ProjectPlayer.module.css';

/** Plays the open project in full size. It stands here until there is an editor. */
export function ProjectPlayer({ project }: { project: AnimationProject }) {
  const { editor, cards, services } = useStudio();
  useEffect(() => {
    const { events } = services.surroundings;
    events.addEventListener('brindlarc-editor-back', editor.onClose);
    return () => events.removeEventListener('brindlarc-editor-back', editor.onClose);
  }, [services, editor]);

  // The player is closed first, so the question about deleting is asked over the pages and not
  // over the project that may vanish.
  function closeAndDelete(): void {
    editor.onClose();
    cards.askToDelete(project);
  }

  // The width is the lesser of the stage's width and its height times this ratio. A 1080 × 1920
  // project on a stage of 400 × 800 gets min(400, 450) = 400, and so a height of about 711.
  const ratio = project.width / project.height;
  return (
    <main className={styles.player}>
      <header className={styles.header}>
        <IconButton label="Закрыть" onClick={editor.onClose}>
          <XIcon />
        </IconButton>
        <h1>{project.title}</h1>
        <ProjectActions menuSide="below" project={project} onDelete={closeAndDelete} />
      </header>
      <div className={styles.stage}>
        <div style={{ aspectRatio: ratio, width: `min(100cqw, 100cqh * ${ratio})` }}>
          <ProjectPreview project={project} animate />
        </div>
      </div>
    </main>
  );
}
