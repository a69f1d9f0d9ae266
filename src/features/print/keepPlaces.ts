/** Paper doesn't scroll: the layout for it takes every area that has scrolled back to its start. */
export function keepPlaces(): void {
  // rows that are off the screen have no layout, and asking them would make it
  const places = [...document.querySelectorAll('.main-page :not(.row-block *)')]
    .filter(({ scrollLeft, scrollTop }) => scrollLeft || scrollTop)
    .map((area) => ({ area, left: area.scrollLeft, top: area.scrollTop }));
  const restore = () => {
    for (const { area, left, top } of places) area.scrollTo(left, top);
  };
  window.addEventListener('afterprint', restore, { once: true });
}
