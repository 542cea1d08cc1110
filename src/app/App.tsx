import { useState } from 'react';
import { ProjectPreview } from '#animation/document/ui';
import styles from './App.module.css';
import { bouncingStar } from './bouncingStar';

/** The studio. */
export function App() {
  const [project] = useState(bouncingStar);
  return (
    <main className={styles.stage}>
      <ProjectPreview project={project} animate className={styles.picture} />
    </main>
  );
}
