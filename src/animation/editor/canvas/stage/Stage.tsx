import { CanvasArea } from './CanvasArea';
import { DrawingBar } from './DrawingBar';
import styles from './Stage.module.css';
import { ViewTools } from './ViewTools';

/** The canvas with its tools. It fills whatever room it is given. */
export function Stage() {
  return (
    <section className={styles.stage}>
      <ViewTools />
      <CanvasArea />
      <DrawingBar />
    </section>
  );
}
