import type { StoreApi } from 'zustand/vanilla';
import { translate } from '#platform';
import { designToAnimationProject } from '../animate/designToAnimationProject';
import type { DesignDocument } from '../designs/DesignDocument';
import type { EditExclusively } from './createDesignTransfers';
import type { DesignShellHost, DesignShellState } from './DesignShellState';
import { placeIn } from './placeIn';
import { placesLeft } from './placesLeft';

interface AnimatedShell {
  readonly host: DesignShellHost;
  readonly store: StoreApi<DesignShellState>;
  isCurrent(): boolean;
  editExclusively: EditExclusively;
  /** Goes on with what another device has made of the design. */
  follow(newest: DesignDocument): void;
}

/** Goes on in an animation with what is selected, or with the whole page, as it is now here or on another device. */
export function createAnimating({ host, store, isCurrent, editExclusively, follow }: AnimatedShell) {
  /** False when another device had a newer version of the design, which then shows. */
  async function animateShown(): Promise<boolean> {
    let isNewest = true;
    await editExclusively(async (editor) => {
      const making = designToAnimationProject(editor, store.getState().title);
      const [made, renewal] = await Promise.allSettled([making, host.onRenew?.()]);
      if (!isCurrent()) return;
      if (renewal.status === 'fulfilled' && renewal.value) follow(renewal.value);
      isNewest = store.getState().editor === editor;
      if (!isNewest) return;
      if (made.status === 'rejected') throw made.reason;
      const { project, warnings } = made.value;
      if (warnings.length)
        host.notify(
          warnings
            .slice(0, 3)
            .map((warning) => translate(warning))
            .join(' '),
        );
      placesLeft.set(host.document.id, placeIn(editor, store.getState().warnings));
      await host.onAnimate(project);
    });
    return isNewest;
  }

  /** Waits until the design shows, or can't be shown. */
  async function untilOpen(): Promise<void> {
    const isOnItsWay = ({ isOpening, failure }: DesignShellState) => isOpening && !failure;
    if (!isOnItsWay(store.getState())) return;
    await new Promise<void>((resolve) => {
      const endWatch = store.subscribe((state) => {
        if (isOnItsWay(state)) return;
        endWatch();
        resolve();
      });
    });
  }

  return async (): Promise<void> => {
    const hadSelection = Boolean(store.getState().editor?.state.selectedIds.size);
    if (await animateShown()) return;
    // Nobody knows which layers of the newer version they would mean.
    if (hadSelection) return host.notify(translate(changedElsewhere));
    await untilOpen();
    await animateShown();
  };
}

const changedElsewhere = 'Дизайн изменён на другом устройстве. Выберите снова, что анимировать.';
