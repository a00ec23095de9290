export {
  clearStorage as $clearStorage,
  getStorage as $getStorage,
  getStorageInfo as $getStorageInfo,
  removeStorage as $removeStorage,
  setStorage as $setStorage,
} from '@/runtime/storage'
