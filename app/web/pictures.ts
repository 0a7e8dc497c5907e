import type { PageAddresses } from '../../phone';

type Address = string | null | undefined;

/** Whether the store offers a cover in smaller formats too; podcasts have theirs elsewhere. */
export const isServerBookImage = (address: Address, { marker }: PageAddresses): boolean =>
  Boolean(address?.startsWith('http') && !address.includes(marker) && !address.includes('podcast-covers'));

export const replaceJpgWithAvif = (address: Address): string => (address ?? '').replace('.jpg', '.avif');
export const replaceJpgWithWebp = (address: Address): string => (address ?? '').replace('.jpg', '.webp');
