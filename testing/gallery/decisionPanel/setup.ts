/** Charts come from the gallery's own service. */
import '../study/setup';
