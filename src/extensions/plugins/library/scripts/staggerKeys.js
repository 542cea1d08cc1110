// Starts each unlocked layer three frames after the one before it, by moving the keys of the layer
// and of its effects. All layers go into one update, so a key that would end too late stops the
// command before anything is sent.
vux.onCommand(async () => {
  const { layers, duration, fps } = await vux.getDocument();
  const shifted = (tracks, offset) =>
    Object.fromEntries(
      Object.entries(tracks).map(([name, keys]) => [
        name,
        keys.map((key) => {
          const time = key.time + offset;
          // Adding up thirds of a second ends a hair beyond the last frame.
          if (time > duration + 1e-6) throw new Error('Увеличьте длительность: сдвинутые ключи выходят за композицию.');
          return { ...key, time: Math.min(time, duration) };
        }),
      ]),
    );
  const unlocked = layers.filter((layer) => !layer.locked);
  await vux.updateLayers(
    unlocked.map(({ id, tracks, effects = [] }, place) => {
      // Locked layers were filtered out before and take no place. At 30 fps the third unlocked
      // layer, place 2, moves by 0.2 s.
      const offset = (place * 3) / fps;
      return {
        id,
        changes: {
          tracks: shifted(tracks, offset),
          effects: effects.map((effect) => ({ ...effect, tracks: shifted(effect.tracks, offset) })),
        },
      };
    }),
  );
});
