/*
 * Lists the projects and designs that were made on this device without an account and moves the
 * chosen ones into the user's account. Both kinds are merged into one list of works, and the
 * number of works decides the form: a single work is a yes-or-no question, several are a list with
 * check boxes. The set of chosen ids is the shared state: the check boxes write it, the main
 * button is enabled by it, and it is handed to the library as it stands. Project pictures are read
 * from the device through the guest scope, while design pictures come from a room that is loaded
 * separately.
 */
import { type ReactNode, useRef, useState } from 'react';
import { ProjectTile, useProjectContent } from '#animation/document/ui';
import { shortDate, translate } from '#platform';
import { Button, CheckBox, DialogActions, ModalDialog, useIsNear } from '#platform/ui';
import { guestScope } from '../../device/LocalProjectRecord';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import type { GuestWorkQuestion } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import styles from './GuestWorkDialog.module.css';

/** Asks which works that were made here without an account are the user's own. */
export function GuestWorkDialog({ about: { projects, designs, purpose } }: { about: GuestWorkQuestion }) {
  const { library, pages } = useStudio();
  // Each work carries its own ready picture element, so the list below need not know whether it
  // shows a project or a design.
  const works = [
    ...projects.map((project) => ({ ...project, picture: <ProjectPicture project={project} /> })),
    ...designs.map((design) => ({
      ...design,
      picture: <RoomPart room="designScreens">{({ DesignPicture }) => <DesignPicture design={design} />}</RoomPart>,
    })),
  ];
  const isOne = works.length === 1;
  const ids = works.map(({ id }) => id);
  // A lone work has no check box, so it is chosen from the start; otherwise the main button would
  // stay disabled. Several works begin with none chosen.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(new Set(isOne ? ids : []));
  const [isMoving, setMoving] = useState(false);
  const close = () => pages.closeOverlay('guestWork');

  async function take(): Promise<void> {
    setMoving(true);
    await library.takeGuestWork(chosen);
    setMoving(false);
  }

  function choose(id: string, isChosen: boolean): void {
    // A new set is made each time, because React skips the render when it is given the same object
    // again.
    setChosen(new Set(isChosen ? [...chosen, id] : [...chosen].filter((other) => other !== id)));
  }

  return (
    <ModalDialog title={translate(isOne ? 'Это ваша работа?' : 'Какие работы ваши?')} onClose={close}>
      <p>{translate(isOne ? textsOfOne[purpose ?? 'keep'] : textOfMany)}</p>
      {!isOne && (
        <CheckBox
          checked={chosen.size === works.length}
          onChange={(isChosen) => setChosen(new Set(isChosen ? ids : []))}
        >
          {translate('Выбрать все')}
        </CheckBox>
      )}
      <div className={styles.works}>
        {works.map(({ id, title, updatedAt, picture }) => {
          const description: ReactNode = (
            <>
              <span className={styles.picture}>{picture}</span>
              <span className={styles.texts}>
                {title}
                <small>{shortDate(updatedAt)}</small>
              </span>
            </>
          );
          return isOne ? (
            <div key={id} className={styles.work}>
              {description}
            </div>
          ) : (
            <CheckBox
              key={id}
              className={styles.work}
              checked={chosen.has(id)}
              onChange={(isChosen) => choose(id, isChosen)}
            >
              {description}
            </CheckBox>
          );
        })}
      </div>
      <DialogActions>
        <Button onClick={close}>{translate(isOne ? 'Нет, не моя' : 'Отмена')}</Button>
        <Button kind="main" disabled={!chosen.size} busy={isMoving} onClick={take}>
          {translate(isOne ? 'Да, моя' : 'Перенести в аккаунт')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}

/** Many have the name that the studio gave them. Only those that can nearly be seen are drawn. */
function ProjectPicture({ project }: { project: LocalProjectSummary }) {
  const { services } = useStudio();
  const place = useRef<HTMLSpanElement>(null);
  // The outer arrow is only the initialiser of the state; the inner function is what is kept. So
  // `read` remains the same function on each render, and a hook that depends on it is not set off
  // anew.
  const [read] = useState(() => async ({ id }: Pick<LocalProjectSummary, 'id'>) => {
    return (await services.device.readLocalProject(id, guestScope))?.project;
  });
  const shown = useProjectContent(project, useIsNear(place), read);
  return (
    <span ref={place}>
      <ProjectTile project={shown} />
    </span>
  );
}

const textOfMany =
  'Их создали на этом устройстве без входа в аккаунт. То, что вы отметите, перейдёт в ваш аккаунт, остальное останется здесь.';

/**
 * Used only for a single work, by the purpose of the question; without a purpose `keep` applies.
 * Several works share one text whatever the purpose.
 */
const textsOfOne = {
  keep: 'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт.',
  share:
    'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт и станет совместной.',
  publish:
    'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт, и вы сможете её опубликовать.',
};
