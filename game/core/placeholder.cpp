namespace Drevan {}
