/** Runs each in a task of its own, in order; unlike a timer it keeps its pace in a hidden page. */
export function createTasks(): (run: () => void) => void {
  const waiting: (() => void)[] = [];
  const channel = new MessageChannel();
  channel.port1.addEventListener('message', () => waiting.shift()?.());
  channel.port1.start();
  return (run) => {
    waiting.push(run);
    channel.port2.postMessage(null);
  };
}
