import { ImageBrokenIcon } from '@phosphor-icons/react/dist/csr/ImageBroken';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { ShapesIcon } from '@phosphor-icons/react/dist/csr/Shapes';
import { type MouseEvent, type ReactNode, useId, useRef, useState } from 'react';
import { type AnimationProject, isShownBackground } from '#animation/document';
import { ProjectTile, type ReadProject, useProjectContent } from '#animation/document/ui';
import { translate } from '#platform';
import { ErrorBoundary, useIsNear } from '#platform/ui';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import styles from './Card.module.css';

interface CardProps {
  /** With its content, or as a list has it: then `read` gets that while the card can nearly be seen. */
  project: AnimationProject | LocalProjectSummary;
  read?: ReadProject;
  title: string;
  /** What pressing the picture does, for people who don't see it. */
  label: string;
  onOpen(): void;
  onContextMenu?(event: MouseEvent): void;
  /** Small print below the title. */
  note?: ReactNode;
  /** The button beside the title. */
  children: ReactNode;
}

/** An animation in a grid. It plays while the mouse rests on it. One that can't be shown keeps its place and its button. */
export function Card(props: CardProps) {
  return (
    <ErrorBoundary fallback={() => <BrokenCard>{props.children}</BrokenCard>}>
      <WholeCard {...props} />
    </ErrorBoundary>
  );
}

function WholeCard({ project, read, title, label, onOpen, onContextMenu, note, children }: CardProps) {
  const tile = useRef<HTMLButtonElement>(null);
  const tileId = useId();
  const shown = useProjectContent(project, useIsNear(tile), read);
  const [isHovered, setHovered] = useState(false);
  const isEmpty = !('layers' in project ? project.layers.length : project.layerCount);
  const isBlank = isEmpty && !(shown && isShownBackground(shown.background));
  return (
    <article
      className={styles.card}
      onContextMenu={onContextMenu}
      onPointerEnter={({ pointerType }) => setHovered(pointerType === 'mouse')}
      onPointerLeave={() => setHovered(false)}
    >
      <button
        ref={tile}
        id={tileId}
        type="button"
        className={styles.picture}
        aria-label={label}
        data-tooltip="false"
        onClick={onOpen}
      >
        <ProjectTile project={isBlank ? undefined : shown} animate={isHovered}>
          {isBlank && <ShapesIcon size={36} />}
        </ProjectTile>
        {!isEmpty && (
          <span className={styles.mark} aria-hidden="true">
            <PlayIcon weight="fill" size={11} />
          </span>
        )}
      </button>
      <div className={styles.foot}>
        <div className={styles.texts}>
          <h3>
            {/* People press the title as well as the picture. */}
            <label htmlFor={tileId} className={styles.title}>
              {title}
            </label>
          </h3>
          {note}
        </div>
        {children}
      </div>
    </article>
  );
}

function BrokenCard({ children }: Pick<CardProps, 'children'>) {
  return (
    <article className={styles.card}>
      <ProjectTile>
        <ImageBrokenIcon size={36} />
      </ProjectTile>
      <div className={styles.foot}>
        <h3 className={styles.texts}>{translate('Не удалось показать проект')}</h3>
        {children}
      </div>
    </article>
  );
}
