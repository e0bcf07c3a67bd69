import { ignoreSecondTaps } from './second-tap';

it('ignores a second tap on a button that the first tap has uncovered or opened', () => {
  ignoreSecondTaps(document);
  // The latest lies on top.
  document.elementFromPoint = () => document.body.lastElementChild;
  const pressed: string[] = [];
  const add = (name: string, press = () => {}) => {
    const button = document.body.appendChild(document.createElement('button'));
    button.onclick = () => {
      pressed.push(name);
      press();
    };
    return button;
  };
  const tap = (button: HTMLElement, clientX = 50) =>
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX, clientY: 700 }));

  const below = add('below');
  const close = add('close', () => close.remove());
  tap(close);
  tap(below, 55);
  tap(below);
  tap(below, 300);
  expect(pressed).toEqual(['close', 'below', 'below']);

  const open = add('open', () => add('answer'));
  tap(open);
  tap(document.body.lastElementChild as HTMLElement);
  expect(pressed.slice(3)).toEqual(['open']);
});
