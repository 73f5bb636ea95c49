/** The phone's clock may be moved. The back office, the outages and the story keep the true time. */
let ahead = 0;

export const trueTime = () => Date.now() - ahead;

export function moveClock(ms: number): void {
  jest.setSystemTime(trueTime() + ms);
  ahead = ms;
}
