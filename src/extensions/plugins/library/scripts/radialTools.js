// Sets eight copies of one layer evenly on a circle round the middle of the composition, each
// turned 45° further than the last.
vux.onCommand(async () => {
  const { width, height, layers } = await vux.getDocument();
  const selected = await vux.getSelection();
  const source = layers.find((layer) => selected.includes(layer.id));
  if (!source || source.locked) throw new Error('Выберите незаблокированный слой.');
  const radius = 0.28 * Math.min(width, height);
  const copies = Array.from({ length: 8 }, (_, place) => {
    const angle = (place * Math.PI) / 4;
    // The keys for these three are left out, so that no copy carries the source's keys for values
    // set here.
    const { x, y, rotation, ...tracks } = source.tracks;
    return {
      ...source,
      name: `${source.name} · ${place + 1}`,
      x: width / 2 + Math.cos(angle) * radius,
      y: height / 2 + Math.sin(angle) * radius,
      rotation: place * 45,
      tracks,
    };
  });
  await vux.createLayers(copies);
  await vux.notify('Восемь слоёв добавлены. Отмена возвращает композицию целиком.');
});
