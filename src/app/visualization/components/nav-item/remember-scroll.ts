/** The lists in an element lose their scroll position when it leaves the page. Gives a function that restores it. */
export function rememberScroll(element: HTMLElement): () => void {
  const scrolled = [...element.querySelectorAll('*')]
    .map((part) => ({ part, left: part.scrollLeft, top: part.scrollTop }))
    .filter(({ left, top }) => left || top);
  return () => scrolled.forEach(({ part, left, top }) => part.scrollTo({ left, top, behavior: 'instant' }));
}
