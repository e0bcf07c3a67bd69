import { Samples } from './sample';

export const demo: Samples = { 'zel-demo-ticket-bs-dialog': { data: null } };
