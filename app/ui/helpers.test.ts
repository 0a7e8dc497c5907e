import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { throttle } from './helpers';

test('a busy scroll is answered at once, then once a span, and at last where it stopped', async () => {
  const { clock, test } = createMemoryPhone();
  const answers: number[] = [];
  const start = clock.now();
  const answer = throttle(() => answers.push(clock.now() - start), 150, clock);
  for (let time = 0; time < 400; time += 50) {
    answer();
    await test.advance(50);
  }
  await test.advance(1000);
  expect(answers).toEqual([0, 150, 300, 450]);
});
