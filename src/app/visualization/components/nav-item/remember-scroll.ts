/** Returns a function that restores the scroll positions in an element, which are lost when it leaves the document. */
export function rememberScroll(element: HTMLElement): () => void {
  const scrolled = [...element.querySelectorAll('*')]
    .map((part) => ({ part, left: part.scrollLeft, top: part.scrollTop }))
    .filter(({ left, top }) => left || top);
  return () => scrolled.forEach(({ part, left, top }) => part.scrollTo({ left, top, behavior: 'instant' }));
}
