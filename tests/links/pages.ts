import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/home/web?url=%2Fh5%2Fhelp', shows: /./, still: true },
  { address: '/pages/utils/web?url=%2Fh5%2Fhelp', shows: /./, still: true },
]
