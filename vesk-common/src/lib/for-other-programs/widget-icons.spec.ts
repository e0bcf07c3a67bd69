import { WIDGETS_ICONS } from '../widget-icons';

it('gives valid SVG icons for all widgets', () => {
  const pictures = Object.values(WIDGETS_ICONS);
  expect(new Set(pictures).size).toBe(29);
  for (const picture of pictures) {
    const [, document] = /^data:image\/svg\+xml;base64,(.+)$/.exec(picture) ?? [];
    const parsed = new DOMParser().parseFromString(atob(document), 'image/svg+xml');
    expect(parsed.documentElement.nodeName).toBe('svg');
  }
});
