import { createLayer, createProject } from '#animation/document';

/** A kit with one component, as its file has it: a bar of 2 s that moves. */
export function sampleKit() {
  const { compositions: _, ...project } = { ...createProject('Кнопка'), width: 100, height: 50, duration: 2 };
  const { exclusiveEnd: __, ...layer } = createLayer('rectangle', project, { x: 10, y: 20, outPoint: 2 });
  const key = { id: 'key', time: 2, value: 30, easing: 'linear' };
  return {
    format: 'frestovane-kit',
    schemaVersion: 1,
    metadata: { id: 'buttons', name: ' Кнопки ', description: '', author: 'Анна', version: '1.2.3-beta.1' },
    components: [
      { id: 'main', name: 'Главная', project: { ...project, layers: [{ ...layer, tracks: { x: [key] } }] } },
    ],
  };
}
