import { shared } from '#/core/hooks/shared';
import type { StripRow } from '#/core/printing/strip';

/** What a printer without paper has printed last. */
export const paper = shared<StripRow[] | undefined>(undefined);
