// Browsers of any age have to read this, too.
{
  const texts = {
    ru: 'Этот браузер слишком старый для студии. Обновите его или откройте её в другом: подойдут Chrome и Edge 109, Firefox 115, Safari 16.4 и новее.',
    en: 'This browser is too old for the studio. Update it or open the studio in another one: Chrome and Edge 109, Firefox 115, Safari 16.4 and newer will do.',
    uk: 'Цей браузер застарий для студії. Оновіть його або відкрийте її в іншому: підійдуть Chrome і Edge 109, Firefox 115, Safari 16.4 та новіші.',
  };
  const language = navigator.language.slice(0, 2);
  const text = language === 'ru' || language === 'uk' ? texts[language] : texts.en;
  document.write(
    '<p style="max-width: 480px; margin: 20vh auto; padding: 0 24px; font: 18px/1.5 system-ui, sans-serif">',
    text,
  );
  // In here the rest of the page shows nothing and runs no script.
  document.write('</p><template>');
}
